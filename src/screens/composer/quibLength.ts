const utf8Length = (codePoint: number) => {
  if (codePoint < 0x80) return 1;
  if (codePoint < 0x800) return 2;
  return codePoint < 0x10000 ? 3 : 4;
};

/** The trimmed text's size in UTF-8. A lone surrogate counts as the replacement character it is sent as. */
export const quibByteLength = (text: string) => {
  let length = 0;
  for (const character of text.trim()) length += utf8Length(character.codePointAt(0) ?? 0);
  return length;
};

export type ByteLimits = { regularQuibByteLimit: number; longQuibByteLimit: number };

type Counter = { kind: 'ring'; fill: number; isWarning: boolean } | { kind: 'number'; left: number };

const nearLimit = 75;
const countdownFrom = 25;

/** Leaves a visible gap near the limit, where the ring would otherwise look closed. */
const fillOf = (length: number, limit: number) =>
  Math.max(0, length / limit - (limit - length < nearLimit ? 0.04 : 0));

export const quibCounter = (
  length: number,
  { regularQuibByteLimit: regular, longQuibByteLimit: long }: ByteLimits,
): Counter => {
  if (length < regular && regular !== long)
    return { kind: 'ring', fill: fillOf(length, regular), isWarning: false };
  const left = long - length;
  if (left <= countdownFrom) return { kind: 'number', left };
  return { kind: 'ring', fill: fillOf(length, long), isWarning: left < nearLimit };
};
