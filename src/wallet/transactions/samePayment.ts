import type { TxData } from './buildSend';
import { holdTurn } from './underWay';

/** Of a token's transfer, as hex text: its receiver ends here, and its amount there. A payment's payer may follow. */
const receiverEnd = 74;
const amountEnd = 138;

/** A step is one percent. */
const stepOf = (units: bigint) => Math.round(Math.log(Number(units)) / Math.log(1.01));

/** How many steps apart two amounts may be. All that differ by up to 2% are, and none that differ by more than 3.1%. */
export const nearSteps = [-2, -1, 0, 1, 2];

/** What is typed in dollars comes to another amount as soon as the price moves, so a payment is known by its step. */
export const readPayment = ({ to, value = 0n, data = '0x' }: Pick<TxData, 'to' | 'value' | 'data'>) => ({
  receiver: `${to} ${data.slice(0, receiverEnd)}`.toLowerCase(),
  step: stepOf(value || BigInt(`0x${data.slice(receiverEnd, amountEnd) || 0}`)),
});

/** What makes a payment the same as another, or as one whose amount is so many steps away. */
export const partsOf = (payment: Omit<TxData, 'metadata'>, distance = 0) => {
  const { receiver, step } = readPayment(payment);
  return [payment.account, payment.chain.id, receiver, step + distance];
};

/** Has the reviews of all that count as the same payment tell of this one until its execution has ended. */
export const holdPaymentTurns = (payment: Parameters<typeof partsOf>[0], execution: Promise<unknown>) => {
  for (const distance of nearSteps) holdTurn(partsOf(payment, distance), execution);
};
