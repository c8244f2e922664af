/*
 * Offers no address book in browsers, so callers must handle undefined.
 */
import type { AddressBook } from './deviceServices';

export const addressBook: AddressBook | undefined = undefined;
