import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import { base64ToBase64Url } from '@/utilities/base64Url';
import { sleep } from '@/utilities/scheduling';
import { ConflictingStateError } from './errors';
import { type KeyAgreement, type KeyTransport, kindOf } from './KeyTransport';
import { getKeyTransport } from './keyTransports';
import type { Stores } from './stores';

/** Set by the screen that runs a pairing when it closes. */
export type CancelController = { cancel: boolean };

/** Told after each request whether it succeeded. Failed ones are repeated, so the screen can say what it waits for. */
export type OnAttempt = (isSuccess: boolean) => void;

export type PairingStep = Stores & {
  vellomireApiClient: Pick<
    VellomireApiClient,
    'updateSyncChannel' | 'getSyncChannel' | 'markSyncChannelMessageRead'
  >;
  syncChannelIdentifier: string;
  sender: boolean;
  cancelController: CancelController;
  onAttempt?: OnAttempt;
};

const interval = 1000;

/** The channel's requests, each repeated until it succeeds or the step is cancelled. */
const relayOf = (transport: KeyTransport, step: PairingStep) => {
  const { vellomireApiClient: apiClient, syncChannelIdentifier: channelId, cancelController } = step;

  const persist = async <Result>(request: () => Promise<Result>) => {
    while (!cancelController.cancel) {
      try {
        const result = await request();
        step.onAttempt?.(true);
        return result;
      } catch {
        step.onAttempt?.(false);
        await sleep(interval);
      }
    }
    throw new ConflictingStateError('the operation has been cancelled');
  };

  return {
    post: (message: SyncChannelMessage) => persist(() => apiClient.updateSyncChannel(message)),
    markRead: async ({ messageHash }: SyncChannelMessage) => {
      const body = await transport.generateSetMessageReadParams(channelId, messageHash);
      await persist(() => apiClient.markSyncChannelMessageRead(body));
    },
    waitAndRead: async () => {
      await sleep(interval);
      return persist(async () => {
        const { data } = await apiClient.getSyncChannel(
          await transport.generateSyncChannelGetParams(channelId),
        );
        return data.result.messages.map(message => ({ ...message, channelId }));
      });
    },
  };
};

/**
 * The first step: posts this device's key and waits for the peer's, skipping everything else. With
 * `peerPublicKey` (base64url, from the scanned code) only that author counts, so that nobody on the relay can
 * answer in the peer's place.
 */
export const createSyncChannel = async ({
  peerPublicKey,
  ...step
}: PairingStep & { peerPublicKey?: string }) => {
  const transport = await getKeyTransport(step);
  const relay = relayOf(transport, step);
  const postRequest = async () =>
    relay.post(await transport.initiateKeyAgreement(step.syncChannelIdentifier));
  const isExpected = ({ base64PublicKey }: SyncChannelMessage) =>
    peerPublicKey === undefined || base64ToBase64Url(String(base64PublicKey)) === peerPublicKey;

  await postRequest();
  let agreement: KeyAgreement | undefined;
  while (!agreement) {
    for (const message of (await relay.waitAndRead()).filter(isExpected)) {
      const received = await transport.receiveKeyAgreementRequest(message);
      if (!received) continue;
      agreement = received;
      await relay.markRead(message);
    }
  }
  // The peer may have marked the first request read in an earlier attempt.
  if (!step.sender) await postRequest();
  return agreement;
};

/** The second step: the sender posts its confirmation, and the receiver waits until it has a valid one. */
export const confirmKeyAgreement = async ({
  agreement,
  ...step
}: PairingStep & { agreement: KeyAgreement }) => {
  const { syncChannelIdentifier: channelId, sender, dataStore } = step;
  const transport = await getKeyTransport(step);
  const relay = relayOf(transport, step);

  const confirmation = await transport.confirmKeyAgreement(channelId, agreement, sender);
  if (confirmation) await relay.post(confirmation);

  if (!sender) {
    while (!transport.getTransportKey(channelId)) {
      for (const message of await relay.waitAndRead()) {
        const kind = kindOf(message);
        // A stranger's request may have ended the first step before the peer's arrived.
        if (kind === 'PublicKey') await transport.receiveKeyAgreementRequest(message);
        else if (kind === 'SymmetricKey') await transport.handleSyncMessage(message);
        else continue;
        await relay.markRead(message);
      }
    }
    await dataStore.setLastSyncTime();
  }
  await dataStore.clearConversationFetchTimes();
  return transport;
};
