/** The text with the characters from start up to, not including, end replaced. */
export const splice = (text: string, start: number, end: number, insert: string) =>
  text.slice(0, start) + insert + text.slice(end);

/** The first `length` code units, or one fewer to avoid splitting a surrogate pair. */
export const cutText = (text: string, length: number) => {
  if (text.length <= length) return text;
  const lastUnit = text.charCodeAt(length - 1);
  const splitsPair = lastUnit >= 0xd800 && lastUnit <= 0xdbff;
  return text.slice(0, splitsPair ? length - 1 : length);
};

/** The first and last characters of an address, enough to tell it from others at a glance. */
export const formatEthAddress = (address: string) =>
  address.length <= 13 ? address : `${address.slice(0, 6)}...${address.slice(-4)}`;

export const toOneLine = (text: string) => text.replaceAll(/\r?\n/g, ' ');
