/** The maximum duration of a double tap, in milliseconds. */
export const doubleTapDuration = 400;
