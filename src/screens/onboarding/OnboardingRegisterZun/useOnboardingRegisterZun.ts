import { useEffect, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody, isRefusal, isUnpaidError } from '@/api/client/apiErrors';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { registrationLifetime, useRegisterZun } from '@/api/onboarding/registration';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useRootToast } from '@/components/toasts/useRootToast';
import { OnboardingCreateAccountError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import type { RouteName } from '@/routing/routes';
import { useOnFocus } from '@/routing/useOnFocus';
import { paidRegistrationKey, registrationSentAtKey, unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { usePollForRegistrationComplete } from './usePollForRegistrationComplete';

/** The button's title in each phase. */
const titles = {
  idle: 'Continue',
  begun: 'Creating account...',
  almostDone: 'Almost done...',
  failed: 'Try again',
};

const toastId = 'register';

/** In milliseconds: after this a registration counts as almost done. */
const usualDuration = 15_000;

const usePhase = () => {
  const [phase, setPhase] = useState<keyof typeof titles>('idle');
  useEffect(() => {
    if (phase !== 'begun') return;
    const timer = setTimeout(() => setPhase('almostDone'), usualDuration);
    return () => clearTimeout(timer);
  }, [phase]);
  // Reset when the user returns to the step.
  useOnFocus(() => setPhase('idle'));
  return [phase, setPhase] as const;
};

/** Registers the account's zun, then advances from the given step. */
export const useOnboardingRegisterZun = (routeName: RouteName) => {
  const { getAddress, signMessage, signDigest } = useWallet();
  const { state } = useCachedOnboardingState().result;
  const { email, needsRegistrationPayment, hasValidPaidInvite, validPaidInviterZun } = state;
  const registerZun = useRegisterZun();
  const pollForRegistrationComplete = usePollForRegistrationComplete();
  const { trackEvent } = useAnalytics();
  const advance = useAdvance();
  const toast = useRootToast();
  const [phase, setPhase] = usePhase();

  const register = async (inviteCode?: string) => {
    trackEvent(AmpEvent.ShowOnboardingStep, { title: titles.begun, mobile: true, version: 2 });
    trackEvent(AmpEvent.BroadcastRegisterTx);
    const address = getAddress() ?? '';
    const mayBeRegistered = storage.getString(unsavedAccountKey) === address;
    const earlierSentAt = storage.getNumber(registrationSentAtKey) ?? 0;
    // From then on the account may exist, whether or not a response arrives.
    const onSend = () => {
      storage.set(unsavedAccountKey, address);
      storage.set(registrationSentAtKey, Date.now());
    };
    try {
      await registerZun({ signMessage, signDigest, inviteCode, onSend });
      trackEvent(AmpEvent.ConfirmRegisterTx);
    } catch (error) {
      if (getFirstApiErrorBody(error)?.reason === 'zun_already_registered') return;
      // A refusal says nothing about an earlier attempt whose response was lost.
      if (isRefusal(error) && !mayBeRegistered) storage.delete(unsavedAccountKey);
      if (isRefusal(error)) storage.set(registrationSentAtKey, earlierSentAt);
      // The payment may have been refunded. The step then offers to pay again, unless an earlier attempt may still be
      // under way with that payment.
      const isAlone = Date.now() - earlierSentAt > registrationLifetime * 1000;
      if (isUnpaidError(error) && isAlone) storage.delete(paidRegistrationKey(address));
      throw error;
    }
  };

  const moveOnAfter = async (sending?: Promise<void>) => {
    setPhase('begun');
    toast.hide(toastId);
    try {
      await sending;
      const response = await pollForRegistrationComplete({ email });
      if (response) advance(routeName, response, 'navigate');
    } catch (error) {
      setPhase('failed');
      if (getFirstApiErrorBody(error)?.reason === 'invalid_invite_code') throw error;
      trackEvent(AmpEvent.FailRegisterTx, { email });
      trackError(error);
      trackError(new OnboardingCreateAccountError({ email, error }));
      toast.show('There was a problem creating your account', { id: toastId, type: 'danger' });
    }
  };

  return {
    needsRegistrationPayment,
    email,
    hasValidPaidInvite,
    validPaidInviterZun,
    /** Rejects only when the invite code isn't valid. */
    startZunRegistration: (inviteCode?: string) => moveOnAfter(register(inviteCode)),
    /** For a registration that was already submitted. */
    awaitZunRegistration: () => moveOnAfter(),
    registerButtonTitle: titles[phase],
    registering: phase === 'begun' || phase === 'almostDone',
  };
};

export type ZunRegistration = ReturnType<typeof useOnboardingRegisterZun>;
