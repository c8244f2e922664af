/** Formats a token amount given in its smallest unit. The fraction is cut, never rounded up. */
export const formatPrice = ({
  amount,
  decimals,
  symbol,
  maxPrecision,
}: {
  amount: string;
  decimals: number;
  symbol: string;
  maxPrecision?: number;
}) => {
  const digits = amount.padStart(decimals + 1, '0');
  const point = digits.length - decimals;
  const whole = digits
    .slice(0, point)
    .replace(/^0+(?=\d)/, '')
    .replace(/\B(?=(\d{3})+$)/g, ',');
  const fraction = digits
    .slice(point)
    .replace(/0+$/, '')
    .slice(0, maxPrecision || undefined);
  return `${whole}${fraction && `.${fraction}`} ${symbol === 'ETH' ? 'Ξ' : symbol}`;
};
