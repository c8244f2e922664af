import type { TxData } from './buildSend';
import { holdTurn } from './underWay';

type Payment = Pick<TxData, 'to' | 'value' | 'data'>;

/** Of a token's transfer, as hex text: its receiver ends here, and its amount there. A payment's payer may follow. */
const receiverEnd = 74;
const amountEnd = 138;

const receiverOf = ({ to, data = '0x' }: Payment) => `${to} ${data.slice(0, receiverEnd)}`.toLowerCase();

const unitsOf = ({ value = 0n, data = '0x' }: Payment) =>
  value || BigInt(`0x${data.slice(receiverEnd, amountEnd) || 0}`);

/**
 * What is typed in dollars comes to another amount as soon as the price moves. So amounts are sorted into steps that are
 * 1% apart, and those up to two steps away count as the same: all that differ by 2%, and none that differ by 3.1%.
 */
const stepOf = (payment: Payment) => Math.round(Math.log(Number(unitsOf(payment))) / Math.log(1.01));
const reach = 2;

export const isSamePayment = (a: Payment, b: Payment) =>
  receiverOf(a) === receiverOf(b) && Math.abs(stepOf(a) - stepOf(b)) <= reach;

/** The parts of a payment's turn, or of the turn of one whose amount is so many steps away. */
export const partsOf = (payment: Omit<TxData, 'metadata'>, distance = 0) => [
  payment.account,
  payment.chain.id,
  receiverOf(payment),
  stepOf(payment) + distance,
];

/** Holds the turns of all that count as the same, since turns are only known by their exact parts. */
export const holdPaymentTurns = (payment: Omit<TxData, 'metadata'>, execution: Promise<unknown>) => {
  for (let distance = -reach; distance <= reach; distance += 1)
    holdTurn(partsOf(payment, distance), execution);
};
