import { runningPurchase } from '@/api/zints/withIdempotencyKey';
import { isSurelyUnpaid } from './embedded/nodeErrors';
import { longestOrder } from './pendingTransactions';

const handoverOf = (payment: string) => runningPurchase<true>(`wallet-app-${payment}`, longestOrder);

/** Whether an equal payment or signature may have been made lately, and the person hasn't seen the end of it. */
export const isWithWalletApp = (payment: string) => !!handoverOf(payment).find();

export const noteHandover = (payment: string) => handoverOf(payment).note(true);

export const forgetHandover = (payment: string) => handoverOf(payment).forget();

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
