/** The bot check is native only; a cross-origin page couldn't run invisibly here anyway. */
export const CloudflareTurnstile = () => null;
