import type { WalletPosition } from '@/api/records/Wallet';
import { amountTextToQuantity, quantityToAmountText } from '@/wallet/amountText';
import { ETHER_DECIMALS, tokenQuantityToUsdFloat, usdFloatToTokenQuantity } from '@/wallet/tokenAmounts';

/** `quantity` is what gets sent; `text` is in the denomination, and only rounded when that is dollars. */
export type AmountEntry = { text: string; quantity: bigint; denomination: 'usd' | 'token' };

export type Units = { decimals: number; price: number };

export const unitsOf = ({ decimals, price }: WalletPosition): Units => ({
  decimals: decimals ?? ETHER_DECIMALS,
  price: price ?? 0,
});

export const emptyEntry = ({ price }: Units): AmountEntry => ({
  text: '',
  quantity: 0n,
  denomination: price ? 'usd' : 'token',
});

export const withText = ({ denomination }: AmountEntry, text: string, units: Units): AmountEntry => ({
  text,
  denomination,
  quantity:
    denomination === 'usd'
      ? usdFloatToTokenQuantity({ value: Number(text), ...units })
      : amountTextToQuantity(text, units.decimals),
});

/** Rounded to cents, but to no more than the quantity is worth. */
export const dollarsOf = (quantity: bigint, units: Units) => {
  const dollars = tokenQuantityToUsdFloat({ quantity, ...units });
  const rounded = Math.round(dollars * 100) / 100;
  if (usdFloatToTokenQuantity({ value: rounded, ...units }) > quantity) return dollars - 0.005;
  // Dust isn't nothing.
  return rounded || dollars;
};

/** In tokens if it is worth less than a cent, which would read "$0". */
export const entryOf = (
  quantity: bigint,
  denomination: AmountEntry['denomination'],
  units: Units,
): AmountEntry => {
  const cents = Math.round(dollarsOf(quantity, units) * 100);
  return denomination === 'usd' && (cents || !quantity)
    ? { quantity, denomination, text: quantityToAmountText(BigInt(cents), 2) }
    : { quantity, denomination: 'token', text: quantityToAmountText(quantity, units.decimals) };
};

/** Refused without a price. */
export const switchDenomination = (entry: AmountEntry, units: Units) =>
  units.price ? entryOf(entry.quantity, entry.denomination === 'usd' ? 'token' : 'usd', units) : entry;
