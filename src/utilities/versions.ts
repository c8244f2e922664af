/**
 * Splits versions at their dots and compares the parts as numbers from the left, where the first
 * difference decides. Parts that are missing or not numeric count as 0.
 */
const componentsOf = (version: string) => version.split('.').map(part => Number(part) || 0);

/** Compares two dotted versions numerically: 1.10.0 is greater than 1.9.9. */
export const compareVersions = (first: string, second: string): -1 | 0 | 1 => {
  const [left, right] = [componentsOf(first), componentsOf(second)];
  for (let index = 0; index < Math.max(left.length, right.length); index += 1) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
};
