// An amount text is what the number pad edits: digits with at most one ".", no sign and no grouping.

export type NumPadKey = `${0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9}` | '.' | 'del';

/** Undefined when the key is ignored. */
export const nextAmountText = (text: string, key: NumPadKey, maxDecimals = Infinity) => {
  const [, fraction] = text.split('.');
  if (key === 'del') return text.slice(0, -1);
  if (key === '.') return fraction === undefined ? `${text || '0'}.` : undefined;
  if (fraction !== undefined && fraction.length >= maxDecimals) return undefined;
  return text === '0' ? key : text + key;
};

/** Grouped the en-US way on every phone, since the decimal mark is always ".". */
export const formatNumPadValue = (text: string) => {
  const [whole = '', fraction] = text.split('.');
  const grouped = (whole.replace(/^0+/, '') || '0').replace(/\B(?=(\d{3})+$)/g, ',');
  return fraction === undefined ? grouped : `${grouped}.${fraction}`;
};

/** In the smallest unit. "" and "." are 0, and digits beyond the decimals are cut, never rounded up. */
export const amountTextToQuantity = (text: string, decimals: number) => {
  const [whole = '', fraction = ''] = text.split('.');
  return BigInt(whole + fraction.slice(0, decimals).padEnd(decimals, '0'));
};

/** Exact, and never in exponent form. */
export const quantityToAmountText = (quantity: bigint | string, decimals: number) => {
  const digits = String(BigInt(quantity)).padStart(decimals + 1, '0');
  const whole = digits.slice(0, digits.length - decimals);
  const fraction = digits.slice(whole.length).replace(/0+$/, '');
  return fraction ? `${whole}.${fraction}` : whole;
};
