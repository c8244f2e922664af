/*
 * Prepares the key that a recovery will propose. After the screen has settled, it looks for a
 * proposal whose response was lost, then lets the user's unfinished account be kept, and only then
 * replaces the wallet. The first two can end in leaving the screen with the key untouched.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { useKeepUnfinishedAccount } from '@/components/onboarding/useKeepUnfinishedAccount';
import { trackError } from '@/errors/trackError';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { recoveryAddressKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { runWhenIdle } from '@/utilities/scheduling';
import { useFindLostProposal } from '../useFindLostProposal';

/** Replaces this device's key with a new one, once per mount, unless it has been proposed already. */
export const useNewKey = () => {
  const { signOut, generateWallet } = useWallet();
  const keepUnfinishedAccount = useKeepUnfinishedAccount();
  const findLostProposal = useFindLostProposal();
  const navigateAfterWork = useNavigateAfterWork();
  const [isReady, setIsReady] = useState(false);
  const [failure, setFailure] = useState<unknown>();

  const leave = () => navigateAfterWork(({ pop }) => pop());

  const create = async () => {
    try {
      // Has to come before signOut: the backend may already know the current key, and replacing it
      // would lose the means to finish that recovery.
      const goOnRecovering = await findLostProposal();
      if (goOnRecovering) {
        await goOnRecovering();
        // Awaited so that a failed navigation reaches the catch below.
        return await leave();
      }
      if (!(await keepUnfinishedAccount())) return await leave();
      await signOut();
      const { address } = await generateWallet();
      storage.set(recoveryAddressKey, address);
      setFailure(undefined);
      setIsReady(true);
    } catch (error) {
      trackError(error);
      setFailure(error);
    }
  };

  const createOnce = useEffectEvent(create);
  // Leaving before the idle callback runs cancels the replacement; once create has begun, it runs
  // on.
  useEffect(() => {
    let isOpen = true;
    runWhenIdle(() => {
      if (isOpen) createOnce();
    });
    return () => {
      isOpen = false;
    };
  }, []);
  return { isReady, failure, retry: create };
};
