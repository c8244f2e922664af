const steps = [
  1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29,
  30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42,
] as const;

export type Step = (typeof steps)[number];

/** Makes one entry for each step of the spacing scale, a step being 4 points. */
export const forEachStep = <Prefix extends string, Value>(prefix: Prefix, make: (points: number) => Value) =>
  Object.fromEntries(steps.map(step => [`${prefix}${step}`, make(step * 4)])) as Record<
    `${Prefix}${Step}`,
    Value
  >;

/** The spacing scale: `s1` is 4 points, `s2` 8, up to `s42` with 168. */
export const sizes = forEachStep('s', points => points);

export const hairlineBorderWidth = 0.35;
