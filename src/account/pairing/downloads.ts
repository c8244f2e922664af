/*
 * Polls a sync channel until a message arrives, and turns the peer's payload into the recovery
 * phrase. The polling hook only gathers the key store and the fetcher; the function it returns
 * does the looping. Decryption uses the transport that its caller passes in.
 */
import type { RefObject } from 'react';
import { useFetchLatestSyncChannelMessage } from '@/api/devices/syncChannel';
import type { SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import type { KeyTransport } from '@/cryptography/KeyTransport';
import type { CancelController, OnAttempt } from '@/cryptography/keyAgreement';
import { getKeyTransport } from '@/cryptography/keyTransports';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { setItem } from '@/storage/items';
import { syncChannelIdKey } from '@/storage/keys';
import { base64ToText } from '@/utilities/base64';
import { sleep } from '@/utilities/scheduling';

type Poll = {
  channelId: string;
  cancelControllerRef: RefObject<CancelController>;
  pollInterval?: number;
  onAttempt: OnAttempt;
};

/** Waits for a message on the channel; a failed read counts as none. Resolves to undefined once cancelled. */
export const usePollForLatestSyncChannelMessage = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const fetchLatest = useFetchLatestSyncChannelMessage();
  return async ({ channelId, cancelControllerRef, pollInterval = 500, onAttempt }: Poll) => {
    // The flag is read between rounds only, so a message whose fetch was running at the time of
    // cancelling is still returned. Callers have to check the flag again.
    while (!cancelControllerRef.current.cancel) {
      await sleep(pollInterval);
      // This stands outside the try, so a failure here rejects the whole poll instead of counting
      // as a failed attempt.
      const transport = await getKeyTransport({ keyStore });
      try {
        const message = await fetchLatest(await transport.generateSyncChannelGetParams(channelId));
        onAttempt(true);
        if (message) return message;
      } catch {
        onAttempt(false);
      }
    }
  };
};

type Received = { channelId: string; message: SyncChannelMessage; transport: KeyTransport };

const decryptMnemonic = async ({ channelId, message, transport }: Received) => {
  const plaintext = await transport.handleSyncMessage({ ...message, channelId });
  if (!plaintext) throw new Error('The message could not be decrypted');
  // Stored only after decryption, so an unreadable message doesn't replace the channel id.
  await setItem({ key: syncChannelIdKey, value: channelId });
  return base64ToText(plaintext);
};

export const useDecryptMnemonic = () => decryptMnemonic;
