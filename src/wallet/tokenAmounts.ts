import { quantityToAmountText } from './amountText';

export const ETHER_DECIMALS = 18;

const maxSignificantDigits = 6;
const maxDecimals = 8;

type TokenQuantity = {
  /** In the token's smallest unit. */
  quantity: bigint | string;
  decimals: number;
};

/** The smallest step that is shown of an amount, in its own unit. Whole tokens are always shown in full. */
const shownStep = (units: bigint, decimals: number) => {
  const insignificant = Math.min(String(units).length - maxSignificantDigits, decimals);
  return 10n ** BigInt(Math.max(insignificant, decimals - maxDecimals, 0));
};

/** Rounds up to the precision that is shown, so that an amount that is needed is never understated. */
export const truncateTokenQuantityRoundUp = ({ quantity, decimals }: TokenQuantity) => {
  const units = BigInt(quantity);
  const step = shownStep(units, decimals);
  return ((units + step - 1n) / step) * step;
};

/** Whole tokens, cut so that a balance is never overstated. The strategy "round" rounds up instead. */
export const formatTokenQuantity = ({
  quantity,
  decimals,
  strategy,
}: TokenQuantity & { strategy?: 'round' }): string => {
  const units = BigInt(quantity);
  if (units < 0n) return `-${formatTokenQuantity({ quantity: -units, decimals, strategy })}`;
  const shown =
    strategy === 'round'
      ? truncateTokenQuantityRoundUp({ quantity, decimals })
      : units - (units % shownStep(units, decimals));
  if (shown === 0n && units > 0n) return '< 0.00000001';

  const digits = String(shown).padStart(decimals + 1, '0');
  const whole = digits.slice(0, digits.length - decimals).replace(/\B(?=(\d{3})+$)/g, ',');
  const fraction = digits.slice(digits.length - decimals).replace(/0+$/, '');
  return fraction ? `${whole}.${fraction}` : whole;
};

/** A finite number's shortest decimal digits: in binary, 8.2 would be cut to 8.19999. */
const digitsOf = (value: number) => {
  const [mantissa = '', exponent] = value.toExponential().split('e');
  const [whole, fraction = ''] = mantissa.split('.');
  const decimals = fraction.length - Number(exponent);
  return {
    quantity: BigInt(`${whole}${fraction}${'0'.repeat(Math.max(-decimals, 0))}`),
    decimals: Math.max(decimals, 0),
  };
};

export const formatTokenFloat = (value: number) =>
  Number.isFinite(value) ? formatTokenQuantity(digitsOf(value)) : '0';

/** Whole tokens, for display and dollar figures only. */
export const tokenQuantityToFloat = ({ quantity, decimals }: TokenQuantity) =>
  Number(quantityToAmountText(quantity, decimals));

/** 0 without a price. `round` rounds to cents. */
export const tokenQuantityToUsdFloat = ({
  price = 0,
  round,
  ...amount
}: TokenQuantity & { price?: number; round?: boolean }) => {
  const dollars = tokenQuantityToFloat(amount) * price;
  return round ? Math.round(dollars * 100) / 100 : dollars;
};

/** Cut to the decimals that are shown, so that it is never worth more than `value`. 0 without a price. */
export const usdFloatToTokenQuantity = ({
  value,
  price,
  decimals,
}: {
  value: number;
  price: number;
  decimals: number;
}) => {
  if (![value, price].every(figure => Number.isFinite(figure) && figure > 0)) return 0n;
  const dollars = digitsOf(value);
  const each = digitsOf(price);
  const units =
    (dollars.quantity * 10n ** BigInt(decimals + each.decimals)) /
    (each.quantity * 10n ** BigInt(dollars.decimals));
  return units - (units % 10n ** BigInt(Math.max(decimals - maxDecimals, 0)));
};

/** `percentage` is a whole number; 100 gives the quantity itself. */
export const tokenQuantityPercentage = ({
  quantity,
  percentage,
}: Pick<TokenQuantity, 'quantity'> & { percentage: number }) =>
  (BigInt(quantity) * BigInt(percentage)) / 100n;
