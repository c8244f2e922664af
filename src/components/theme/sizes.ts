const steps = [
  1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29,
  30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42,
] as const;

type Sizes = Record<`s${(typeof steps)[number]}`, number>;

/**
 * The spacing scale: `s1` is 4 points, `s2` 8, up to `s42` with 168. Paddings, margins and gaps use it; a plain number
 * marks an optical adjustment that is off the scale.
 */
export const sizes = Object.fromEntries(steps.map(step => [`s${step}`, step * 4])) as Sizes;

export const hairlineBorderWidth = 0.35;
