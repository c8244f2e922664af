/** Within how many milliseconds the second tap of a double tap is over. */
export const doubleTapDuration = 400;
