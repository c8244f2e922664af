/** Whole coins; a reward of less than one in full, so that it never reads as nothing. */
export const formatReward = (cents: number) => `${cents < 100 ? cents / 100 : Math.floor(cents / 100)} USDC`;
