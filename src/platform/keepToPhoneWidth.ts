/** Phones are as wide as they are; the browser has a twin of this. */
export const keepToPhoneWidth = () => {};
