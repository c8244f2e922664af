/**
 * Signs in as Juniper, the default account. It is a well-known test phrase and anybody can derive its key, so
 * use it with the local backend only.
 */
export const seededPhrase = 'test test test test test test test test test test test junk';
