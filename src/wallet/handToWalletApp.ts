import { findUnsettled, noteUnsettled } from '@/api/zints/withIdempotencyKey';
import { isSurelyUnpaid } from './embedded/nodeErrors';
import { isRecentOrder } from './pendingTransactions';

/** Whether an equal payment or signature may have been made lately, and the person hasn't seen the end of it. */
export const isWithWalletApp = (payment: string) =>
  isRecentOrder({ timestamp: Number(findUnsettled(payment)) });

export const noteHandover = (payment: string) => noteUnsettled(payment, String(Date.now()));

export const forgetHandover = (payment: string) => noteUnsettled(payment, undefined);

/** Notes the payment until the wallet app answers: the phone may end this app while that one pays. */
export const handToWalletApp = async <Answer>(payment: string, send: () => Promise<Answer>) => {
  noteHandover(payment);
  try {
    const answer = await send();
    forgetHandover(payment);
    return answer;
  } catch (failure) {
    if (isSurelyUnpaid(failure)) forgetHandover(payment);
    throw failure;
  }
};
