import { paidRegistrationKey } from '@/storage/keys';
import { useStoredString } from '@/storage/syncStorage';

/** The custody address whose registration is paid for, though it may have failed since. */
export const usePaidRegistration = () => useStoredString(paidRegistrationKey);
