import { createContext, type PropsWithChildren, use, useRef, useState } from 'react';
import {
  createTransactionRun,
  followEarlier,
  type TransactionRequest,
  type TransactionRun,
} from '@/miniapps/olderFrames/transactionRun';
import { TransactionFlow } from './TransactionFlow';

type FrameTransactions = {
  /**
   * Resolves when the first sheet opens. While another request is on screen, this one is cancelled at once. One that was
   * made before resolves with the outcome of that one.
   */
  launchTransaction: (request: TransactionRequest) => Promise<void>;
};

const Context = createContext<FrameTransactions>({
  launchTransaction: () => Promise.reject(new Error('Must be called in FrameTransactionContext provider')),
});

export const useFrameTransaction = () => use(Context);

/** For a frame or a composer-action form. It mounts no wallet provider or sheet before the first request. */
export const FrameTransactionProvider = ({ children }: PropsWithChildren) => {
  const [run, setRun] = useState<TransactionRun>();
  // Not state: a page can send several requests before the next render.
  const latest = useRef<TransactionRun>(undefined);

  const launchTransaction = async (request: TransactionRequest) => {
    // A page could otherwise put a larger payment in place of the one that the user is about to confirm.
    if (latest.current?.isOpen()) return request.onCancel?.();
    const earlier = followEarlier(request);
    if (earlier) return void (await earlier);
    const next = createTransactionRun(request);
    latest.current?.cancel();
    latest.current = next;
    setRun(next);
    return next.launched;
  };

  return (
    <Context value={{ launchTransaction }}>
      {children}
      {run && <TransactionFlow key={run.id} run={run} />}
    </Context>
  );
};
