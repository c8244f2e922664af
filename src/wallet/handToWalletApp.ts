import { findUnsettled, noteUnsettled } from '@/api/zints/withIdempotencyKey';
import { isRefusal } from './embedded/nodeErrors';
import { isRecentOrder } from './pendingTransactions';

/** Whether a wallet app was handed an equal payment lately, and hasn't answered. */
export const isWithWalletApp = (payment: string) =>
  isRecentOrder({ timestamp: Number(findUnsettled(payment)) });

/** Notes the payment until the wallet app answers: the phone may end this app while that one pays. */
export const handToWalletApp = async <Answer>(payment: string, send: () => Promise<Answer>) => {
  noteUnsettled(payment, String(Date.now()));
  try {
    const answer = await send();
    noteUnsettled(payment, undefined);
    return answer;
  } catch (failure) {
    if (isRefusal(failure)) noteUnsettled(payment, undefined);
    throw failure;
  }
};
