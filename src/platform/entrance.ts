/** Readable from the first frame on. */
export const entranceStart = { opacity: 0.5, y: 12 };
export const entranceDuration = 200;
