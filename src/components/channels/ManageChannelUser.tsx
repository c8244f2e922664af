import type { PropsWithChildren } from 'react';
import { createContext, use, useState } from 'react';
import { Keyboard } from 'react-native';
import type { ChannelUser } from '@/api/records/ChannelUser';
import { ManageChannelUserSheets } from './ManageChannelUserSheets';

const outsideProvider = (_: ChannelUser): void => {
  throw new Error('Must be called in ManageChannelUserContext provider');
};

const ManageChannelUserContext = createContext({
  openManageUserBottomSheet: outsideProvider,
  /** Asks first if the user was removed from the channel before. */
  inviteAsMember: outsideProvider,
});

export const useManageChannelUser = () => use(ManageChannelUserContext);

type Request = { id: number; channelUser: ChannelUser; start: 'manage' | 'invite' };

/**
 * Wraps a whole user list. Its rows share one set of sheets, which is mounted on first use and outlives a row
 * that moves or is recycled.
 */
export const ManageChannelUserProvider = ({
  channelKey,
  children,
}: PropsWithChildren<{ channelKey: string }>) => {
  const [request, setRequest] = useState<Request>();
  const begin = (channelUser: ChannelUser, start: Request['start']) => {
    Keyboard.dismiss();
    setRequest(previous => ({ id: (previous?.id ?? 0) + 1, channelUser, start }));
  };
  const actions = {
    openManageUserBottomSheet: (channelUser: ChannelUser) => begin(channelUser, 'manage'),
    inviteAsMember: (channelUser: ChannelUser) => begin(channelUser, 'invite'),
  };
  return (
    <ManageChannelUserContext value={actions}>
      {children}
      {request && (
        <ManageChannelUserSheets
          key={request.id}
          channelKey={channelKey}
          channelUser={request.channelUser}
          start={request.start}
        />
      )}
    </ManageChannelUserContext>
  );
};
