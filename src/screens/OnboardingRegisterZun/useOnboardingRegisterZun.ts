/*
 * Runs a registration from the button press to the next step. The request is sent first, then
 * polling waits until the registration is complete, and its answer is handed to advance. Meanwhile
 * a phase, driven partly by timers and partly by the outcome, gives the button its title and tells
 * the views whether they are busy or overdue.
 */
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useCachedOnboardingState } from '@/api/onboardingState';
import { useRegisterZun } from '@/api/registration';
import { AmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { OnboardingCreateAccountError } from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';
import { useRootToast } from '@/components/toasts/useRootToast';
import type { RouteName } from '@/routing/routes';
import { useAdvance } from '../onboarding/useAdvance';
import { usePollForRegistrationComplete } from './usePollForRegistrationComplete';

/** What the button says as the registration goes on, and how many milliseconds it does. */
const phases = {
  idle: { title: 'Continue' },
  begun: { title: 'Creating account...', length: 15_000, next: 'almostDone' },
  almostDone: { title: 'Almost done...', length: 45_000, next: 'overdue' },
  overdue: { title: 'Almost done...' },
  failed: { title: 'Try again' },
} as const satisfies Record<string, { title: string; length?: number; next?: string }>;

type Phase = keyof typeof phases;

const usePhase = () => {
  const [phase, setPhase] = useState<Phase>('idle');
  useEffect(() => {
    const current = phases[phase];
    // Idle, overdue and failed have no successor, so they last until something sets another phase.
    if (!('next' in current)) return;
    // Counted from the start, 'begun' lasts until 15 seconds and 'almostDone' until 15 + 45 = 60,
    // after which the registration is overdue.
    const timer = setTimeout(() => setPhase(current.next), current.length);
    // A change of phase clears the pending timer. Otherwise a failure after 10 seconds would turn
    // into 'almostDone' 5 seconds later.
    return () => clearTimeout(timer);
  }, [phase]);
  // Whoever comes back to the step finds it usable again.
  useFocusEffect(useCallback(() => setPhase('idle'), []));
  return [phase, setPhase] as const;
};

/** Registers the account's number, and moves on from the given step once that is done. */
export const useOnboardingRegisterZun = (routeName: RouteName) => {
  const { signMessage, signDigest } = useWallet();
  const { state } = useCachedOnboardingState().result;
  const { email, needsRegistrationPayment, hasValidPaidInvite, validPaidInviterZun } = state;
  const registerZun = useRegisterZun();
  const pollForRegistrationComplete = usePollForRegistrationComplete();
  const { trackEvent } = useAnalytics();
  const advance = useAdvance();
  const toast = useRootToast();
  const [phase, setPhase] = usePhase();

  // Sends the registration. Resolving means that the server has it, not that it is complete.
  const register = async (inviteCode?: string) => {
    try {
      await registerZun({ signMessage, signDigest, inviteCode });
      trackEvent(AmpEvent.ConfirmRegisterTx);
    } catch (error) {
      // An account that is registered already counts as success, for example when an earlier try
      // got through but its answer was lost. The polling then goes on as usual.
      if (getFirstApiErrorBody(error)?.reason !== 'zun_already_registered') throw error;
    }
  };

  const moveOnWhenComplete = async () => {
    const answer = await pollForRegistrationComplete({ email });
    // Without an answer there is no step to open, and the phase is left as it is.
    if (answer) advance(routeName, answer, 'navigate');
  };

  /** Rejects only when the invite code isn't valid. */
  const startZunRegistration = async (inviteCode?: string) => {
    setPhase('begun');
    trackEvent(AmpEvent.ShowOnboardingStep, { title: phases.begun.title, mobile: true, version: 2 });
    trackEvent(AmpEvent.BroadcastRegisterTx);
    try {
      await register(inviteCode);
      await moveOnWhenComplete();
    } catch (error) {
      // Set before the error is sorted, so the button offers another try in both cases below.
      setPhase('failed');
      // An invalid code is left to the caller to explain, so it is thrown on before the tracking
      // and the toast.
      if (getFirstApiErrorBody(error)?.reason === 'invalid_invite_code') throw error;
      trackEvent(AmpEvent.FailRegisterTx, { email });
      trackError(error);
      trackError(new OnboardingCreateAccountError({ email, error }));
      toast.show('There was a problem creating your account', { id: 'register', type: 'danger' });
    }
  };

  return {
    needsRegistrationPayment,
    email,
    hasValidPaidInvite,
    validPaidInviterZun,
    startZunRegistration,
    /** For a registration that has been sent before. */
    awaitZunRegistration: () => {
      setPhase('begun');
      return moveOnWhenComplete();
    },
    registerButtonTitle: phases[phase].title,
    registering: phase === 'begun' || phase === 'almostDone' || phase === 'overdue',
    /** It goes on, but nobody should be kept on the screen for it any longer. */
    isOverdue: phase === 'overdue',
  };
};

export type ZunRegistration = ReturnType<typeof useOnboardingRegisterZun>;
