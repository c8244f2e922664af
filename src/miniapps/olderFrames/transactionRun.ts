import type { ResolvedTransaction } from '@/api/records/FrameTransaction';

/** `transactionHash` is the signature when typed data was signed. */
export type TransactionResult = { transactionHash: string; address: string; correlationId?: string };

export type TransactionRequest = {
  /** The frame or form that asks. */
  appUrl: string;
  /** Has the backend fetch and simulate the request for an account. */
  resolve: (address: string) => Promise<ResolvedTransaction>;
  /** The asking page shows the outcome itself, so the sheet only shows its own progress. */
  isFromPage?: boolean;
  onTransaction: (result: TransactionResult) => void;
  /** The request ended in any other way. */
  onCancel?: () => void;
};

let lastId = 0;

/** One request's way through the sheets. Exactly one of its two callbacks is called, once. */
export const createTransactionRun = ({ onTransaction, onCancel, ...request }: TransactionRequest) => {
  let isSettled = false;
  let isOpen = false;
  let inWallet: Promise<unknown> = Promise.resolve();
  let markLaunched = () => {};
  const launched = new Promise<void>(resolve => {
    markLaunched = resolve;
  });

  const settle = (report?: () => void) => {
    if (isSettled) return;
    isSettled = true;
    isOpen = false;
    markLaunched();
    report?.();
  };

  return {
    ...request,
    id: ++lastId,
    /** Resolves once the first sheet is on its way, or the run has ended without one. */
    launched,
    markLaunched: () => {
      isOpen = !isSettled;
      markLaunched();
    },
    /** Whether the user is looking at the request. */
    isOpen: () => isOpen,
    handOver: (outcome: Promise<unknown>) => {
      inWallet = outcome;
    },
    succeed: (result: TransactionResult) => settle(() => onTransaction(result)),
    /** A request that the wallet has can't be taken back, so its outcome comes first. */
    cancel: () => {
      isOpen = false;
      void inWallet.finally(() => settle(onCancel));
    },
  };
};

export type TransactionRun = ReturnType<typeof createTransactionRun>;
