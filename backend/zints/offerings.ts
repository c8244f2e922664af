/*
 * Quotes prices in zints and ties each quote to a person with a token. `zintsOffering` compares
 * the price with the balance; the token is a hash that can be computed again, so nothing is stored
 * between quoting and checking.
 */
import type { ZintsOffering, ZintsPricedTransactionType } from '@/api/records/Offering';
import { HttpError } from '../core/handler';
import { sha1 } from '../core/seeding';
import type { State } from '../core/state';
import type { Person } from '../users/state';
import { balanceOf } from './ledger';

/** `item` names what is sold, such as a transaction type or an asset. */
export type ZintPrice = { item: string; amount: number };

export const zintPrices: Record<ZintsPricedTransactionType, ZintPrice> = {
  'create-onchain-signer': { item: 'create-onchain-signer', amount: 75 },
  'remove-onchain-signers': { item: 'remove-onchain-signers', amount: 50 },
};

/**
 * The amount is part of the hash, so a token stops matching once the price changes.
 */
const tokenOf = ({ zun }: Person, { item, amount }: ZintPrice) => sha1(`${zun} ${item} ${amount}`);

export const zintsOffering = (state: State, person: Person, price: ZintPrice): ZintsOffering => {
  const zintsBalance = balanceOf(state, person);
  const canPurchaseUsingZints = zintsBalance >= price.amount;
  // No token goes out when the balance is short; a balance equal to the price is enough.
  const offeringToken = canPurchaseUsingZints ? tokenOf(person, price) : undefined;
  return { amount: price.amount, offeringToken, canPurchaseUsingZints, zintsBalance };
};

export const isOfferingToken = (person: Person, price: ZintPrice, token: string) =>
  token === tokenOf(person, price);

/** Throws unless the token names this price for this person. */
export const checkOfferingToken = (person: Person, price: ZintPrice, token: string) => {
  if (!isOfferingToken(person, price, token)) throw new HttpError(400, 'invalid_offering_token');
};
