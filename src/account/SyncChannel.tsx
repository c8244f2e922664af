import { useEffect, useState } from 'react';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useDebugCryptography } from '@/cryptography/DebugCryptography';
import { createStateContext } from '@/utilities/createStateContext';
import { useWallet } from './Wallet';

type SyncChannelRole = 'authAsSender' | 'sendDirectQuibsAsReceiver';

const createChannelIds = (log: (message: string) => void) => {
  const channelIds = new Map<SyncChannelRole, string>();
  return {
    setChannelId: (role: SyncChannelRole, channelId: string) => {
      channelIds.set(role, channelId);
    },
    /** An empty string when there is none. */
    getChannelId: (role: SyncChannelRole) => channelIds.get(role) ?? '',
    clearChannelIds: () => {
      log('Clearing sync channel ids');
      channelIds.clear();
    },
  };
};

const useSyncChannelState = () => {
  const { addCryptographyLog } = useDebugCryptography();
  const [channels] = useState(() => createChannelIds(addCryptographyLog));
  const { addOnSignOutListener } = useWallet();
  const hasUser = !!useCachedOnboardingState().result.state.user;

  useEffect(() => {
    if (hasUser) return addOnSignOutListener(async () => channels.clearChannelIds());
  }, [hasUser, addOnSignOutListener, channels]);
  return channels;
};

/** The channels used to pair with another device. Kept in memory only. */
export const [SyncChannelProvider, useSyncChannel] = createStateContext(useSyncChannelState, {
  setChannelId: () => {},
  getChannelId: () => '',
  clearChannelIds: () => {},
});
