/**
 * The well-known test phrase whose first address owns the seeded account. Anybody can derive its key, so it is
 * good for trying the app here and for nothing else. The backend itself knows only the address.
 */
export const seededPhrase = 'test test test test test test test test test test test junk';
