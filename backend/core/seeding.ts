import { createHash } from 'node:crypto';

export const sha1 = (text: string) => createHash('sha1').update(text).digest('hex');

/** A pseudo-random number from 0 to 1 that depends only on the text, so that seeds are reproducible. */
export const chance = (text: string) => Number.parseInt(sha1(text).slice(0, 8), 16) / 0xffffffff;

export const seeded = <Value>(value: Value | undefined, name: string) => {
  if (!value) throw new Error(`The seeds refer to ${name} before it exists`);
  return value;
};
