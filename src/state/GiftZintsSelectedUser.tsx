/*
 * Keeps the user chosen for a gift in React state and shares it through a context. Nobody is
 * selected at first, and a new choice replaces the one before.
 */
import { useState } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { createStateContext } from '@/utilities/createStateContext';

type GiftZintsSelectedUser = {
  selectedUser?: UserRecord;
  setSelectedUser: (selection: { user: UserRecord }) => void;
};

const useGiftZintsSelectedUserState = (): GiftZintsSelectedUser => {
  const [selectedUser, selectUser] = useState<UserRecord>();
  // Takes the user out of the selection object, so the state holds the plain record.
  return { selectedUser, setSelectedUser: ({ user }) => selectUser(user) };
};

/** Who is to receive a gift of zints. */
export const [GiftZintsSelectedUserProvider, useGiftZintsSelectedUser] =
  createStateContext<GiftZintsSelectedUser>(useGiftZintsSelectedUserState, { setSelectedUser: () => {} });
