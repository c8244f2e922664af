/** The host of a URL from outside, or "" when it doesn't parse. */
export const hostOf = (url: string | undefined) => (url && URL.canParse(url) ? new URL(url).host : '');

/** Like `hostOf`, without the port. */
export const hostnameOf = (url: string | undefined) =>
  url && URL.canParse(url) ? new URL(url).hostname : '';

/** The origin of a URL from outside. Like a browser, it gives "null" when there is none. */
export const originOf = (url: string) => (URL.canParse(url) ? new URL(url).origin : 'null');
