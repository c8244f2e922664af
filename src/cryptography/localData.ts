import { base64ToText, textToBase64 } from '@/utilities/base64';
import { dropKeyTransport } from './keyTransports';
import type { Ciphertext } from './records';
import type { WithKeyStore } from './VellomireCryptographyKeyStore';

const masterKey = { id: 'MASTER_KEY' };

/** Encrypts with this device's own key, which is created on first use. */
export const encrypt = async ({
  keyStore,
  data,
  onError,
}: WithKeyStore & { data: string; onError?: (error: unknown) => void }) => {
  const key = await keyStore.getSymmetricKey(masterKey).catch(error => {
    onError?.(error);
    return keyStore.createSymmetricKey(masterKey.id);
  });
  return key.encrypt({ base64Plaintext: textToBase64(data), encryptionMode: 'AES_256_GCM' });
};

export const decrypt = async ({ keyStore, data }: WithKeyStore & { data: Ciphertext }) => {
  const key = await keyStore.getSymmetricKey(masterKey);
  return base64ToText(await key.decrypt({ ciphertext: data, encryptionMode: 'AES_256_GCM' }));
};

/** Erases every key. The next pairing gets a new transport, because the current one's key is among them. */
export const wipeKeystore = async ({ keyStore }: WithKeyStore) => {
  await keyStore.wipeData();
  dropKeyTransport({ keyStore });
};
