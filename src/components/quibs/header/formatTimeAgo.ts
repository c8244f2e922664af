const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

const steps: readonly [seconds: number, unit: string][] = [
  [365 * day, 'y'],
  [30 * day, 'mth'],
  [day, 'd'],
  [hour, 'h'],
  [minute, 'm'],
];

/** How long ago a time was, in the largest whole unit. */
export const formatTimeAgo = (timestamp: number, now = Date.now()) => {
  const seconds = (now - timestamp) / 1000;
  const [length, unit] = steps.find(([step]) => seconds >= step) ?? [];
  return length ? `${Math.floor(seconds / length)}${unit}` : 'now';
};
