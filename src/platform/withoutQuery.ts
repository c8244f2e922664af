/** An address as it may be reported: queries and fragments can hold names, searches and secrets. */
export const withoutQuery = (address: string) => address.replace(/[?#].*$/s, '');
