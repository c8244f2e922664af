/** No props: on phones a button acts when the finger lifts, and takes no focus. */
export const quickTap: object = {};
