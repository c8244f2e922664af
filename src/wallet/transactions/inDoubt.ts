import type { Hex } from 'viem';

/** How long a node may not know what another one has taken, in milliseconds. */
export const longestLag = 120_000;

/** A time that lies ahead tells that the device's clock has been set back, and counts as long ago. */
export const isWithin = (time: number, milliseconds: number) => Math.abs(Date.now() - time) < milliseconds;

/** A signed transaction went out, and nobody could say whether a node has it. It may still be mined. */
export class TransactionInDoubtError extends Error {
  override name = 'TransactionInDoubtError';
  readonly hash: Hex;
  readonly nonce: number;

  constructor({ hash, nonce }: { hash: Hex; nonce: number }, options?: ErrorOptions) {
    super(`Transaction ${hash} may have been sent`, options);
    this.hash = hash;
    this.nonce = nonce;
  }
}

const inDoubtMessage =
  "An earlier transaction hasn't arrived yet. Wait for it, or cancel it in your wallet's activity.";

/** Nothing was signed. The message is for the person: as a rule, an earlier transaction in doubt may need the nonce. */
export class HeldUpError extends Error {
  override name = 'HeldUpError';

  constructor(message = inDoubtMessage, options?: ErrorOptions) {
    super(message, options);
  }
}

/** In milliseconds. Neither the steps before a signature nor the attempts to send it take longer while the app is awake. */
const longestStep = 600_000;

/** The person may have paid in another way by now, or at another price. */
export const wasAsleepSince = (time: number) => !isWithin(time, longestStep);

/** Call before anything gets out. */
export const refuseIfOld = (confirmedAt: number) => {
  if (wasAsleepSince(confirmedAt))
    throw new HeldUpError("The app was asleep after you confirmed this, so it wasn't sent.");
};

/** The client library wraps what a provider throws in errors of its own. */
const findCause = <Kind extends Error>(
  error: unknown,
  kind: new (...inputs: never[]) => Kind,
): Kind | undefined => {
  if (error instanceof kind) return error;
  return error instanceof Error ? findCause(error.cause, kind) : undefined;
};

export const findDoubt = (error: unknown) => findCause(error, TransactionInDoubtError);

/** Why a transaction wasn't signed, if the person can do something about it. */
export const whyHeldUp = (error: unknown) => findCause(error, HeldUpError)?.message;

/** For callers that go on to wait for the receipt: rejects only if the transaction was certainly not sent. */
export const unlessUnsent = async (
  sending: Promise<Hex>,
): Promise<{ hash: Hex; nonce?: number; isInDoubt?: boolean }> => {
  try {
    return { hash: await sending };
  } catch (error) {
    const doubt = findDoubt(error);
    if (!doubt) throw error;
    return { hash: doubt.hash, nonce: doubt.nonce, isInDoubt: true };
  }
};
