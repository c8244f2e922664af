import { useEffect, useEffectEvent, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { useKeepUnfinishedAccount } from '@/components/onboarding/useKeepUnfinishedAccount';
import { trackError } from '@/errors/trackError';
import { usePop } from '@/routing/useNavigationMethods';
import { runWhenIdle } from '@/utilities/scheduling';

/** Replaces this device's key with a new one, once per mount. */
export const useNewKey = () => {
  const { signOut, generateWallet } = useWallet();
  const keepUnfinishedAccount = useKeepUnfinishedAccount();
  const pop = usePop();
  const [isReady, setIsReady] = useState(false);
  const [failure, setFailure] = useState<unknown>();

  const create = async () => {
    try {
      if (!(await keepUnfinishedAccount())) return pop();
      await signOut();
      await generateWallet();
      setFailure(undefined);
      setIsReady(true);
    } catch (error) {
      trackError(error);
      setFailure(error);
    }
  };

  const createOnce = useEffectEvent(create);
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
