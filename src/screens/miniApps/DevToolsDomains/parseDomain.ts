/** A bare host name of two labels or more, once a leading "https://" is dropped; otherwise undefined. */
export const parseDomain = (text: string) => /^(?:https:\/\/)?([a-z0-9-]+(?:\.[a-z0-9-]+)+)$/.exec(text)?.[1];
