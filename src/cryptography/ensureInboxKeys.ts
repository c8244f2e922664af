// Only tests call this: direct messages aren't end-to-end encrypted.
import { base64, hex } from '@scure/base';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { deviceKeyText } from '@/api/devices/signedTexts';
import type { DirectQuibDeviceKey } from '@/api/records/DirectQuibDeviceKey';
import { isError } from '@/errors/errors';
import { EmbargoedCryptographyError } from './errors';
import { wipeKeystore } from './localData';
import { type OfAccount, setName } from './localInbox';

/**
 * `OfAccount` contributes the `keyStore` and the `zun` that the functions below take from a
 * device.
 */
type Device = OfAccount & {
  address: string;
  deviceId: string;
  deviceName: string;
  walletSignMessage: (message: string) => Promise<string>;
  vellomireApiClient: VellomireApiClient;
};

/** Keys of another custody address mean that the account has moved: the older side's keys go. */
const dropStaleKeys = async (
  { keyStore, address, vellomireApiClient }: Device,
  published: DirectQuibDeviceKey[],
) => {
  const inboxId = await keyStore.getInboxId();
  const own = published.find(key => key.inboxId === inboxId);
  // Without a published key of its own, this device has no timestamp to compare, so neither side
  // is removed.
  if (!own) return;
  // Hex addresses can differ in capitals alone and still be the same account, hence the lower case
  // on both sides.
  const others = published.filter(({ account }) => account.toLowerCase() !== address.toLowerCase());
  // A single newer key is enough. With an own timestamp of 10 and others of 5 and 12, the local
  // keys are wiped and nothing is deleted from the backend.
  if (others.some(({ timestamp }) => timestamp > own.timestamp)) return wipeKeystore({ keyStore });
  for (const other of others)
    await vellomireApiClient.deleteDirectQuibKeysByInbox({ inboxId: other.inboxId });
};

const publish = async ({
  keyStore,
  address,
  deviceId,
  deviceName,
  walletSignMessage,
  vellomireApiClient,
}: Device) => {
  const signed = async (key: DirectQuibDeviceKey) => {
    // The signature arrives as hex behind a two-character prefix such as `0x`, which has to be cut
    // off before decoding.
    const signature = await walletSignMessage(deviceKeyText(key));
    return {
      ...key,
      account: address,
      deviceId,
      deviceName,
      base64Signature: base64.encode(hex.decode(signature.slice(2))),
    };
  };
  const { idk, spk } = await keyStore.getPublicInboxKeys();
  // The two `await`s run in order, so the wallet gets its second request only after the first is
  // signed, and a refusal of either publishes nothing.
  await vellomireApiClient.addDirectQuibKeysByAccount({ idk: await signed(idk), spk: await signed(spk) });
};

/** Publishes this device's inbox keys for the account, unless the backend has them. */
export const ensureInboxKeys = async (device: Device) => {
  const { keyStore, zun, vellomireApiClient } = device;
  try {
    // Has to come first, because the key store has no inbox keys to give until an account is
    // chosen.
    await setName({ keyStore, zun });
    const published = (await vellomireApiClient.getDirectQuibKeysByAccount({ zun })).data.result.keys.idk;
    await dropStaleKeys(device, published);
    const inboxId = await keyStore.getInboxId();
    const isPublished = published.some(key => key.inboxId === inboxId);
    if (!isPublished) await publish(device);
  } catch (error) {
    // The embargo is recognised by the message text alone, in lower case. An error worded
    // otherwise is rethrown unchanged.
    if (isError(error) && error.message.includes('embargoed'))
      throw new EmbargoedCryptographyError({ operation: 'ensureInboxKeys', error });
    throw error;
  }
};
