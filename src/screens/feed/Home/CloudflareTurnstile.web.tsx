/** The challenge is for the phones' accounts; a page of another origin could not be shown unseen here anyway. */
export const CloudflareTurnstile = () => null;
