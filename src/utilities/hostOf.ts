/** The host of a URL from outside, or "" when it doesn't parse. */
export const hostOf = (url: string | undefined) => (url && URL.canParse(url) ? new URL(url).host : '');
