/** Stands in for the quib's hash when a frame or an action is opened outside any quib. */
export const DEFAULT_QUIB_HASH = `0x${'0'.repeat(40)}`;
