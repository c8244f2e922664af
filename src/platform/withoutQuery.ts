/** Strips the query and fragment before a URL is reported: they can contain names, searches and secrets. */
export const withoutQuery = (address: string) => address.replace(/[?#].*$/s, '');
