/** No props: phones press what is under the finger. */
export const keepTaps: object = {};
