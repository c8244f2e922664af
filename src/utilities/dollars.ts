const usdFormatter = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** Formats a dollar amount. Dust reads "< $0.01", so that it isn't mistaken for nothing. */
export const formatDecimal = (dollars: number) => {
  if (dollars === 0) return '$0.00';
  return dollars < 0.0075 ? '< $0.01' : usdFormatter.format(dollars);
};

export const formatCents = (cents: number) => formatDecimal(cents / 100);
