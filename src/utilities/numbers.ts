/** Formats a playback time: "0:07", "12:30". */
export const getMinutesSecondsFromMilliseconds = (milliseconds: number) => {
  // Negative times count as 0. 754,000 ms is 754 whole seconds, shown as 12:34.
  const seconds = Math.max(0, Math.floor(milliseconds / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
};

/**
 * Largest first, because the lookup takes the first unit that the value reaches.
 */
const units = [
  [1e12, 'T'],
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const;

// Truncated rather than rounded, so that 999,999 doesn't read as a million.
const cutToOneDecimal = (value: number) => Math.trunc(Number((value * 10).toFixed(6))) / 10;

export const formatShorthandNumber = (value: number) => {
  // The sign is ignored when choosing a unit, so -1250 is abbreviated too. Below 1000 no unit
  // fits: the value is divided by 1 and gets no letter.
  const [size, letter] = units.find(([unit]) => Math.abs(value) >= unit) ?? [1, ''];
  return `${cutToOneDecimal(value / size)}${letter}`;
};

export const formatFollowCount = ({ followCount }: { followCount?: number }) =>
  formatShorthandNumber(followCount ?? 0);

export const formatNumber = (value: number) => value.toLocaleString('en-US');

export const formatFullPercent = (fraction: number) => `${Math.round(fraction * 100)}%`;

export const formatChannelFollowerCount = (count: number) =>
  `${formatShorthandNumber(count)} ${count === 1 ? 'follower' : 'followers'}`;
