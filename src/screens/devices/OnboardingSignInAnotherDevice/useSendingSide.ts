/*
 * Holds the sending half of pairing as two hooks that the confirmation screen runs in turn. The
 * first agrees on a key over the sync channel and reports its progress as a status; the second
 * uploads the secret once the user confirms. They share no state of their own, only the request,
 * so the caller must hold back the second until the first reports 'agreed'.
 */
import { useState } from 'react';
import { useUploadAuthToken, useUploadMnemonic } from '@/account/pairing/uploads';
import { useCancelOnUnmountRef } from '@/account/pairing/useCancelOnUnmountRef';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { confirmKeyAgreement, createSyncChannel } from '@/cryptography/keyAgreement';
import { stores } from '@/cryptography/stores';
import { useDebugLogs } from '@/errors/DebugLogs';
import { FetchSyncChannelError, stringifyError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import type { RouteParameters } from '@/routing/routes';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useOnMount } from '@/utilities/hooks';

/**
 * Required removes the optional marks from the route's parameters, so code that takes this type
 * needs no checks for missing values.
 */
export type PairingRequest = Required<RouteParameters['OnboardingSignInAnotherDevice']>;

/** Agrees on a key with the device that showed the code. Starts on mount. */
export const useKeyAgreement = ({ channelId, peerPublicKey }: PairingRequest) => {
  const { apiClient } = useVellomireApiClient();
  const cancelControllerRef = useCancelOnUnmountRef();
  const [status, setStatus] = useState<'connecting' | 'failed' | 'retrying' | 'agreed'>('connecting');
  const [isReachable, setIsReachable] = useState(true);

  const { run } = useAsyncAction(
    async () => {
      // Both calls below take the same settings. The object is built inside the action, so each
      // run reads the cancel controller that the ref holds at that moment.
      const step = {
        ...stores,
        vellomireApiClient: apiClient,
        syncChannelIdentifier: channelId,
        sender: true,
        cancelController: cancelControllerRef.current,
        onAttempt: setIsReachable,
      };
      // The inner await finishes first: the channel is created with the peer's public key, and its
      // result is the agreement to confirm. If either call rejects, 'agreed' is never set and
      // onError sets 'failed'.
      await confirmKeyAgreement({ ...step, agreement: await createSyncChannel({ ...step, peerPublicKey }) });
      setStatus('agreed');
    },
    {
      onError: error => {
        trackError(new FetchSyncChannelError({ channelId, error }));
        setStatus('failed');
      },
    },
  );
  useOnMount(run);

  // Uses 'retrying' and not 'connecting', which lets the screen tell a second try from the first
  // and leave out the full-screen loader.
  const retry = () => {
    setStatus('retrying');
    return run();
  };
  return { status, isReachable, retry };
};

/** Sends the secret that signs the other device in, then closes the screen. */
export const useHandOff = ({ channelId, type }: PairingRequest) => {
  // Both upload hooks are called on every render, as React requires; the choice between them is
  // made later, inside the action.
  const uploadMnemonic = useUploadMnemonic();
  const uploadAuthToken = useUploadAuthToken();
  const { trackEvent } = useAnalytics();
  const { addLog } = useDebugLogs();
  const navigateAfterWork = useNavigateAfterWork();
  const reportFailure = useFailureToast();

  return useAsyncAction(
    async () => {
      // Recorded before the upload, so a confirmation counts even when the upload then fails.
      trackEvent(AmpEvent.AuthClickYesThisMe);
      const startedAt = Date.now();
      // 'mobile' and 'wallet' get the recovery phrase, and any other type gets an auth token.
      const upload = type === 'mobile' || type === 'wallet' ? uploadMnemonic : uploadAuthToken;
      await upload({ channelId });
      // Measures the upload alone, as the navigation comes after it: a start at 1000 and an end at
      // 1850 logs 850ms.
      addLog(`Took ${Date.now() - startedAt}ms to complete OnboardingSignInAnotherDevice hand-off`);
      // Reached only when the upload has resolved. After a failure the screen stays open, with a
      // toast and a log entry.
      await navigateAfterWork(actions => actions.pop());
    },
    {
      staysBusyIf: () => true,
      onError: error => {
        reportFailure(error);
        addLog(`Error signing in another device: ${stringifyError(error)}`);
      },
    },
  );
};
