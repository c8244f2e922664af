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

/** Works on the number's shortest decimal digits: in binary, 8.2 would be cut to 8.19999. */
export const formatTokenFloat = (value: number) => {
  if (!Number.isFinite(value)) return '0';
  const [mantissa = '', exponent] = value.toExponential().split('e');
  const [whole, fraction = ''] = mantissa.split('.');
  const decimals = fraction.length - Number(exponent);
  return formatTokenQuantity({
    quantity: `${whole}${fraction}${'0'.repeat(Math.max(-decimals, 0))}`,
    decimals: Math.max(decimals, 0),
  });
};
