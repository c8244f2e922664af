import { useState } from 'react';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { useWallet } from '@/account/Wallet';
import { paidRegistrationKey } from '@/storage/keys';
import { useStoredBoolean } from '@/storage/syncStorage';
import { useHasLasted } from '@/utilities/hooks';
import { chooseRegistrationView } from './registrationView';
import type { ZunRegistration } from './useOnboardingRegisterZun';

/** In milliseconds: a store that hasn't responded by then is treated as having no products. */
const storeTimeout = 10_000;

type Account = Pick<
  ZunRegistration,
  'needsRegistrationPayment' | 'hasValidPaidInvite' | 'validPaidInviterZun' | 'registering'
>;

/**
 * Which view to show, and the inviter. Both are frozen during a registration, even if the account changes.
 */
export const useRegistrationView = (account: Account, hasOffering: boolean) => {
  const { address } = useWallet();
  const [hasPaid] = useStoredBoolean(paidRegistrationKey(address));
  const { isInitialized, inAppPurchasingIsEnabled } = useInAppPurchases();
  const inviterZun = account.hasValidPaidInvite ? account.validPaidInviterZun : undefined;
  const view = chooseRegistrationView({
    needsRegistrationPayment: account.needsRegistrationPayment && !hasPaid,
    hasInviter: inviterZun !== undefined,
    isStoreKnown: isInitialized,
    hasStoreTimedOut: useHasLasted(!isInitialized, storeTimeout),
    hasOffering,
    isPurchasingEnabled: inAppPurchasingIsEnabled,
  });
  const [shown, setShown] = useState({ view, inviterZun });
  const isOutdated = shown.view !== view || shown.inviterZun !== inviterZun;
  if (isOutdated && !account.registering) setShown({ view, inviterZun });
  return shown;
};
