/*
 * Keeps the contacts permission in state and runs the contacts sync on mount, on return to the
 * foreground, and after a permission is set from elsewhere. Each run gets the current render's
 * device, user and API functions, and reports what it read through onRead.
 */
import type { PermissionResponse } from 'expo';
import { type PropsWithChildren, type ReactNode, useState } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import {
  useDeleteContacts,
  useUpdateContactsDeviceState,
  useUploadContacts,
} from '@/api/notifications/contacts';
import { addressBook } from '@/platform/addressBook';
import type { AddressBook } from '@/platform/deviceServices';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground, useOnMount } from '@/utilities/hooks';
import { useDevice } from './Device';
import { createContactsSync } from './optIns/contactsSync';

type ContactsPermission = {
  permission?: PermissionResponse;
  contactsEnabled: boolean;
  /** Stores the result of a permission request made elsewhere, and uploads or deletes accordingly. */
  setPermission: (permission: PermissionResponse) => void;
};

type Props = { addressBook: AddressBook };

const useContactsPermissionState = (props: Props): ContactsPermission | undefined => {
  const [permission, holdPermission] = useState<PermissionResponse>();
  const [isReady, setIsReady] = useState(false);
  // Passed as an initializer, so one sync function is created and kept for the provider's
  // lifetime.
  const [runSync] = useState(createContactsSync);
  const tools = {
    addressBook: props.addressBook,
    deviceId: useDevice().device.deviceId,
    zun: useCurrentUser()?.zun,
    upload: useUploadContacts(),
    remove: useDeleteContacts(),
    reportState: useUpdateContactsDeviceState(),
    // A read without a response still marks the provider ready, leaving contacts disabled instead
    // of holding it back.
    onRead: (read?: PermissionResponse) => {
      if (read) holdPermission(read);
      setIsReady(true);
    },
  };
  const sync = () => void runSync(tools);

  useProviderLoading('ContactsPermissionProvider', isReady);
  useOnMount(sync);
  useOnForeground(sync);

  const setPermission = (given: PermissionResponse) => {
    // Held before the sync starts, so readers see the new permission without waiting for it.
    holdPermission(given);
    sync();
  };
  // Undefined until the first onRead, so an unread permission isn't passed off as a refusal.
  return isReady ? { permission, contactsEnabled: !!permission?.granted, setPermission } : undefined;
};

const [AddressBookProvider, useContactsPermission] = createStateContext<ContactsPermission, Props>(
  useContactsPermissionState,
  { contactsEnabled: false, setPermission: () => {} },
);

export { useContactsPermission };

/**
 * Without an address book the children render directly, with no provider, sync or loading phase.
 */
export const ContactsPermissionProvider = (props: PropsWithChildren<{ fallback?: ReactNode }>) =>
  addressBook ? <AddressBookProvider addressBook={addressBook} {...props} /> : props.children;
