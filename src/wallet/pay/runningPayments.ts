/** Resolves to the error text of a failed transfer; never rejects. */
type Outcome = Promise<string | undefined>;

export type RunningPayment = {
  /** The amount as it was typed. */
  text: string;
  /** Hands the outcome to a sheet, until the returned function is called. */
  watch: (onSettled: (error: string | undefined) => void) => () => void;
};

type Parties = { payerZun: number; payeeZun: number };

// A transfer outlives its sheet, and a sheet that is opened again must not offer it a second time.
const running = new Map<string, RunningPayment>();

const keyOf = ({ payerZun, payeeZun }: Parties) => `${payerZun} ${payeeZun}`;

export const runningPayment = (parties: Parties) => running.get(keyOf(parties));

type Start = {
  text: string;
  send: () => Outcome;
  onUnseenFailure: (error: string) => void;
  /** A wallet app may never answer, and asks before each payment itself: closing the sheet gives up waiting. */
  isInWalletApp: boolean;
};

/** Sends nothing while a payment between the two is under way, and gives that one instead. */
export const startPayment = (
  parties: Parties,
  { text, send, onUnseenFailure, isInWalletApp }: Start,
): RunningPayment => {
  const earlier = runningPayment(parties);
  if (earlier) return earlier;

  const watchers = new Set<unknown>();
  const forget = () => {
    if (runningPayment(parties) === payment) running.delete(keyOf(parties));
  };
  const outcome = send().then(error => {
    forget();
    if (error && !watchers.size) onUnseenFailure(error);
    return error;
  });
  const payment: RunningPayment = {
    text,
    watch: onSettled => {
      watchers.add(onSettled);
      void outcome.then(error => watchers.has(onSettled) && onSettled(error));
      return () => {
        watchers.delete(onSettled);
        if (isInWalletApp) forget();
      };
    },
  };
  running.set(keyOf(parties), payment);
  return payment;
};
