/*
 * Runs a pairing sign-in as one action that can be repeated: open the channel, receive the phrase,
 * check it, import the wallet. hasScanned tells the two sides apart: it selects the channel role,
 * the error texts and whether the user is asked first. The received phrase is held in a ref, so a
 * retry after a failed import skips the channel and goes straight to signIn. Screens follow the
 * progress through the returned state.
 */
import { useRef, useState } from 'react';
import { useReceiveMnemonic } from '@/account/pairing/useReceiveMnemonic';
import { useSyncChannel } from '@/account/SyncChannel';
import { AmpEvent, AmpEventsUsernameFallback } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { isRecoveryPhrase } from '@/components/onboarding/recoveryPhrase';
import { useImportWalletFromMnemonic } from '@/components/onboarding/useImportWalletFromMnemonic';
import { useDebugCryptography } from '@/cryptography/DebugCryptography';
import { getKeyTransport } from '@/cryptography/keyTransports';
import { stores } from '@/cryptography/stores';
import { describeRemedy } from '@/errors/describeRemedy';
import { SignInWithMobileError, UserDoesNotExistQRCodeSignInError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useOnMount } from '@/utilities/hooks';
import { syncFailure } from '../PairingNotice';

const signInFailure = 'We were unable to sign you in';
const channelFailure = (hasScanned: boolean) =>
  hasScanned ? 'We were unable to create the sync channel' : 'We were unable to establish a sync channel';

/** An account that waits for the user's consent. It has no user if its sign-up isn't finished. */
export type Question = { user?: UserRecord; agree: () => void };

/** Receives the recovery phrase over a channel and signs in with it. Starts on mount. */
export const useSignInByPairing = ({ channelId, hasScanned }: { channelId: string; hasScanned: boolean }) => {
  const receiveMnemonic = useReceiveMnemonic();
  const importWalletFromMnemonic = useImportWalletFromMnemonic();
  const { addCryptographyLog } = useDebugCryptography();
  const { setChannelId } = useSyncChannel();
  const { trackEvent } = useAnalytics();
  const [base64PublicKey, setPublicKey] = useState<string>();
  const [isReachable, setIsReachable] = useState(true);
  const [isAgreed, setIsAgreed] = useState(false);
  const [failure, setFailure] = useState<string>();
  const [question, setQuestion] = useState<Question>();
  // Kept until it has signed in: the other device closes its screen once it has sent the phrase.
  const phraseRef = useRef<string>(undefined);

  const receive = async () => {
    setChannelId(hasScanned ? 'authAsSender' : 'sendDirectQuibsAsReceiver', channelId);
    const transport = await getKeyTransport(stores);
    // Publishing the key is what lets the QR code appear, so it must come before the wait below:
    // the other device can't scan a code that isn't drawn yet.
    setPublicKey(transport.base64PublicKey);
    // A retry waits for a device anew, so an agreement from the attempt before must not keep
    // showing.
    setIsAgreed(false);
    const phrase = await receiveMnemonic({
      channelId,
      transport,
      hasScanned,
      onAttempt: setIsReachable,
      onAgreed: () => setIsAgreed(true),
    });
    // An empty result passes and becomes syncFailure in the action. Other text that is no phrase
    // throws here, before it reaches the ref, so a retry receives again instead of importing the
    // same text.
    if (phrase && !isRecoveryPhrase(phrase)) throw new Error('The other device sent no recovery phrase');
    setPublicKey(undefined);
    return phrase;
  };

  const askToSignIn = async (user?: UserRecord) => {
    // The promise's own resolve function serves as `agree`, so this waits until the button is
    // pressed. There is no reject: if the user leaves, the promise just stays pending.
    await new Promise<void>(agree => setQuestion({ user, agree }));
    setQuestion(undefined);
  };

  const signIn = async (mnemonic: string) => {
    addCryptographyLog('Importing wallet');
    const isImported = await importWalletFromMnemonic({
      mnemonic,
      // A scanned code may come from a stranger, who would share the account.
      confirm: hasScanned ? askToSignIn : undefined,
      onSuccess: ({ username }) =>
        trackEvent(AmpEvent.AuthCompletedSignInFromMobileToMobile, {
          usernameFromWallet: username || AmpEventsUsernameFallback,
        }),
      onUserDoesNotExist: () => {
        trackError(new UserDoesNotExistQRCodeSignInError());
        setFailure('You need to finish setting up your account before you can sign in on another device');
      },
    });
    // onUserDoesNotExist may have set a more precise text during the import. The updater sees that
    // text, which the `failure` of this render would not, and fills in syncFailure only if there
    // is none. The phrase stays in the ref for a retry.
    if (!isImported) return setFailure(shown => shown ?? syncFailure);
    phraseRef.current = undefined;
    // Not awaited: a failed write of the time is tracked, but it can't turn a finished sign-in
    // into a failure.
    if (!hasScanned) stores.dataStore.setLastSyncTime().catch(trackError);
  };

  const { run } = useAsyncAction(
    async () => {
      setFailure(undefined);
      if (!phraseRef.current) phraseRef.current = await receive();
      if (phraseRef.current) await signIn(phraseRef.current);
      else setFailure(syncFailure);
    },
    {
      onError: error => {
        if (!hasScanned) trackError(new SignInWithMobileError({ error }));
        // A phrase in the ref means that the channel has done its part, so the error belongs to
        // the sign-in. Either text is only a fallback for when describeRemedy has none.
        const failed = phraseRef.current ? signInFailure : channelFailure(hasScanned);
        setFailure(describeRemedy(error) ?? failed);
      },
    },
  );
  useOnMount(run);
  return { base64PublicKey, isReachable, isAgreed, failure, question, retry: run };
};
