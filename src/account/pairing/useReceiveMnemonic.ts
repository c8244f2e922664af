import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { useMarkSyncChannelMessageRead, useUpdateSyncChannel } from '@/api/devices/syncChannel';
import { useDebugCryptography } from '@/cryptography/DebugCryptography';
import { type KeyTransport, kindOf } from '@/cryptography/KeyTransport';
import { confirmKeyAgreement, createSyncChannel, type OnAttempt } from '@/cryptography/keyAgreement';
import { stores } from '@/cryptography/stores';
import { trackError } from '@/errors/trackError';
import { useDecryptMnemonic, usePollForLatestSyncChannelMessage } from './downloads';
import { useCancelOnUnmountRef } from './useCancelOnUnmountRef';

type Run = {
  channelId: string;
  transport: KeyTransport;
  /** Whether this device scanned the code, rather than showing it. */
  hasScanned: boolean;
  onAttempt: OnAttempt;
  onAgreed: () => void;
};

/** The new device's side of a pairing. Resolves to the recovery phrase, or to undefined if the screen has closed. */
export const useReceiveMnemonic = () => {
  const { apiClient } = useVellomireApiClient();
  const { addCryptographyLog: log } = useDebugCryptography();
  const cancelControllerRef = useCancelOnUnmountRef();
  const poll = usePollForLatestSyncChannelMessage();
  const markRead = useMarkSyncChannelMessageRead();
  const post = useUpdateSyncChannel();
  const decryptMnemonic = useDecryptMnemonic();

  const agree = async ({ channelId, hasScanned, onAttempt }: Run) => {
    const step = {
      ...stores,
      vellomireApiClient: apiClient,
      syncChannelIdentifier: channelId,
      cancelController: cancelControllerRef.current,
      onAttempt,
    };
    const details = JSON.stringify({ isSyncChannelSender: false, channelId });
    if (!hasScanned) log(`Creating sync channel from OnboardingSignInWithMobile: ${details}`);
    const agreement = await createSyncChannel({ ...step, sender: hasScanned });
    if (!hasScanned) log('Received agreement');
    log('Confirming agreement');
    await confirmKeyAgreement({ ...step, sender: false, agreement });
  };

  /** Anybody who knows the channel can post on it, so everything but the peer's payload is skipped. */
  const waitForPayload = async ({ channelId, transport, onAttempt }: Run) => {
    while (!cancelControllerRef.current.cancel) {
      const message = await poll({ channelId, cancelControllerRef, onAttempt });
      if (!message) break;
      log(`Marking latest message as read: ${message.messageHash}`);
      const receipt = await transport.generateSetMessageReadParams(channelId, message.messageHash);
      // A message that stays unread only comes again, whereas giving up would throw the payload away.
      await markRead(receipt).catch(trackError);
      if (!transport.isFromPeer(message)) continue;
      if (kindOf(message) === 'EncryptedString') return message;
      // The peer has scanned the code again, and waits for this device's key.
      if (kindOf(message) === 'PublicKey') await post(await transport.initiateKeyAgreement(channelId));
    }
  };

  return async (run: Run) => {
    await run.transport.resetKeyTransport();
    await agree(run);
    run.onAgreed();
    log(run.hasScanned ? 'Receiving mnemonic' : `Polling for latest message: ${run.channelId}`);
    const message = await waitForPayload(run);
    if (!message || cancelControllerRef.current.cancel) return undefined;
    log('Decrypting mnemonic');
    return decryptMnemonic({ ...run, message });
  };
};
