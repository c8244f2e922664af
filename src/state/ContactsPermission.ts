/*
 * Declares the contacts permission context and its hook without any device logic. The default
 * reports contacts as disabled and ignores a stored permission, which is what readers get without
 * a provider.
 */
import type { PermissionResponse } from 'expo-modules-core';
import { createContext, use } from 'react';
import { forwarded } from '@/utilities/forwardedContexts';

export type ContactsPermission = {
  permission?: PermissionResponse;
  contactsEnabled: boolean;
  /** Stores the result of a permission request made elsewhere. */
  setPermission: (permission: PermissionResponse) => void;
};

export const ContactsPermissionContext = forwarded(
  createContext<ContactsPermission>({ contactsEnabled: false, setPermission: () => {} }),
);

export const useContactsPermission = () => use(ContactsPermissionContext);
