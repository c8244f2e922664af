/**
 * Formats and prints the benchmarks' figures. `medianOf` awaits each run before the next, so that
 * they don't overlap, and takes the middle value: the third of five, the upper middle one of four.
 */
export const ms = (time: number) => `${Math.round(time)} ms`;
export const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;
export const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
export const report = (what: string, ...figures: string[]) =>
  console.log(what.padEnd(36), figures.join(', '));

/** Runs `measure` several times in a row and returns the median. */
export const medianOf = async (runs: number, measure: () => Promise<number>) => {
  const values: number[] = [];
  while (values.length < runs) values.push(await measure());
  return values.toSorted((a, b) => a - b)[runs >> 1] ?? 0;
};
