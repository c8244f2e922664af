import type { ResolvedTransaction } from '@/api/records/FrameTransaction';
import { forgetHandover, noteHandover } from '@/wallet/handToWalletApp';
import { findOrdered, forgetOrder, isRecentOrder } from '@/wallet/pendingTransactions';

/** `transactionHash` is the signature when typed data was signed. */
export type TransactionResult = {
  transactionHash: string;
  address: string;
  correlationId?: string;
  /** In milliseconds. Undefined for a signature. */
  paidAt?: number;
  /** The person was shown that it was sent, or the page that asked shows that. */
  wasSeen?: boolean;
};

export type TransactionRequest = {
  /** Account, asker and request in one text. An equal order isn't paid again until whoever asked has heard of it. */
  order: string;
  /** A card that is opened again may have lost the text that was typed into it. */
  orderWithoutText?: string;
  /** The frame or form that asks. */
  appUrl: string;
  /** Has the backend fetch and simulate the request for an account. */
  resolve: (address: string) => Promise<ResolvedTransaction>;
  /** The asking page shows the outcome itself, so the sheet only shows its own progress. */
  isFromPage?: boolean;
  /** Resolves to whether the frame or form has heard of it. One that has "refused" it may have the money all the same. */
  onTransaction: (result: TransactionResult) => Promise<boolean | 'refused'>;
  /** The request ended in any other way. */
  onCancel?: () => void;
};

type Asker = Pick<TransactionRequest, 'order' | 'orderWithoutText' | 'onTransaction' | 'onCancel'>;

/** What was paid or signed, but whoever asked hasn't heard of, by order. Also after a card or form was closed. */
const unheard = new Map<string, TransactionResult>();

const tell = async ({ order, orderWithoutText = order, onTransaction }: Asker, result: TransactionResult) => {
  unheard.set(order, result);
  // The next sheet for the same tells of this one.
  noteHandover(orderWithoutText);
  const isHeard = await onTransaction(result);
  if (!isHeard) return;
  unheard.delete(order);
  forgetOrder(order);
  if (result.wasSeen && isHeard !== 'refused') forgetHandover(orderWithoutText);
};

const findUnheard = (order: string): TransactionResult | undefined => {
  const result = unheard.get(order);
  if (result && isRecentOrder({ timestamp: result.paidAt ?? Date.now() })) return result;
  // Signed before a restart or in another tab.
  const signed = findOrdered(order);
  return signed && { transactionHash: signed.txHash, address: signed.address, paidAt: signed.timestamp };
};

/** The requests that the embedded wallet hasn't answered, by order. */
const inWallet = new Map<string, (asker: Asker) => Promise<unknown>>();

/** Answers a request that was made before with the outcome of that one. Undefined for a new request. */
export const followEarlier = (asker: Asker): Promise<unknown> | undefined => {
  const follow = inWallet.get(asker.order);
  if (follow) return follow(asker);
  const result = findUnheard(asker.order);
  return result && tell(asker, result);
};

/** A form waits for the reply to each of its requests. */
const withBoth = (former: Asker, next: Asker): Asker => ({
  ...next,
  onTransaction: result => {
    void former.onTransaction(result);
    return next.onTransaction(result);
  },
  onCancel: () => {
    former.onCancel?.();
    next.onCancel?.();
  },
});

let lastId = 0;

/** One request's way through the sheets. Exactly one of its two callbacks is called, once. */
export const createTransactionRun = (request: TransactionRequest) => {
  let asker: Asker = request;
  let isSettled = false;
  let isOpen = false;
  let answer: Promise<unknown> = Promise.resolve();
  let markLaunched = () => {};
  const launched = new Promise<void>(resolve => {
    markLaunched = resolve;
  });

  const settle = (report: () => unknown) => {
    if (isSettled) return;
    isSettled = true;
    isOpen = false;
    markLaunched();
    report();
  };

  /** A request that the wallet has can't be taken back, so its outcome comes first. */
  const cancel = () => {
    isOpen = false;
    void answer.finally(() => settle(() => asker.onCancel?.()));
  };

  return {
    ...request,
    orderWithoutText: request.orderWithoutText ?? request.order,
    id: ++lastId,
    /** Resolves once the first sheet is on its way, or the run has ended without one. */
    launched,
    markLaunched: () => {
      isOpen = !isSettled;
      markLaunched();
    },
    /** Whether the user is looking at the request. */
    isOpen: () => isOpen,
    /** A wallet app may never answer, and asks before each payment itself, so it can be asked again. */
    handOver: (outcome: Promise<unknown>, { isWalletApp = false } = {}) => {
      answer = outcome;
      if (isWalletApp) return;
      inWallet.set(request.order, next => {
        // A frame hears of its payment once, from the card that was opened last.
        asker = request.isFromPage ? withBoth(asker, next) : next;
        cancel();
        return answer;
      });
      void answer.finally(() => inWallet.delete(request.order));
    },
    succeed: (result: TransactionResult) => settle(() => tell(asker, result)),
    cancel,
  };
};

export type TransactionRun = ReturnType<typeof createTransactionRun>;
