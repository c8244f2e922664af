/*
 * Holds the input and save rules of the user quality form, as pure functions.
 */
import type { UserQualityValue } from '@/api/records/UserResult';

/** Text that isn't a number from 0 to 100 is ignored. */
export const nextBadness = (previous: number | undefined, text: string) => {
  // Parsing stops at the first non-digit, so "7x" gives 7. For "x" it gives NaN, which fails both
  // comparisons and keeps the previous value.
  const typed = text ? Number.parseInt(text, 10) : 0;
  return typed >= 0 && typed <= 100 ? typed : previous;
};

export const canSaveQuality = (
  quality: UserQualityValue | undefined,
  reason: string,
): quality is Exclude<UserQualityValue, 'unranked'> =>
  !!quality && quality !== 'unranked' && (quality !== 'harmful' || !!reason.trim());
