import { randomBytes } from '@noble/hashes/utils';
import { base64 } from '@scure/base';
import { getPasskeyDomain } from '@/platform/passkeySupport';
import { resolveUsername } from '@/utilities/userNames';
import { UnexpectedStateError } from './errors';
import type { StoredPasskey } from './records';
import type { WithKeyStore } from './VellomireCryptographyKeyStore';

type OfCredential = WithKeyStore & { credentialId: string };
type OfAddress = WithKeyStore & { address: string | undefined };
type Owner = Omit<StoredPasskey, 'credentialId' | 'isPending'>;

const createChallenge = () => base64.encode(randomBytes(32));

/** The other operations reject where this is false. */
export const isPasskeysSupported = ({ keyStore }: WithKeyStore) => keyStore.isPasskeysSupported();

/** The passkeys that hold a phrase: the last record of each address, in the place of its first. */
export const getStoredPasskeys = async ({ keyStore }: WithKeyStore) => {
  const records = (await keyStore.getStoredPasskeys()).filter(({ isPending }) => !isPending);
  return [...new Map(records.map(record => [record.address, record])).values()];
};

export const updateStoredPasskey = ({
  keyStore,
  credentialId,
  storedPasskey,
}: OfCredential & { storedPasskey: StoredPasskey }) =>
  keyStore.updateStoredPasskey(credentialId, storedPasskey);

export const deleteStoredPasskey = ({ keyStore, credentialId }: OfCredential) =>
  keyStore.deleteStoredPasskey(credentialId);

/** The passkey that holds this address's phrase, if any. Also works where passkeys aren't supported. */
export const findStoredPasskey = async ({ keyStore, address }: OfAddress) =>
  (await isPasskeysSupported({ keyStore }))
    ? (await getStoredPasskeys({ keyStore })).find(record => record.address === address)
    : undefined;

/** False too when that can't be read. */
export const isBackedUpInPasskey = (account: OfAddress) =>
  findStoredPasskey(account).then(Boolean, () => false);

/** Updates how the landing screen lists an account, if it has a passkey. */
export const refreshStoredPasskey = async ({
  keyStore,
  address,
  changes,
}: OfAddress & { changes: Partial<Pick<StoredPasskey, 'username' | 'displayName' | 'pfpUrl'>> }) => {
  const record = await findStoredPasskey({ keyStore, address });
  if (!record) return;
  const { username = record.username, displayName = record.displayName, pfpUrl = record.pfpUrl } = changes;
  await keyStore.updateStoredPasskey(record.credentialId, { ...record, username, displayName, pfpUrl });
};

/** Creates an empty passkey and returns its id. Its record stays pending, in case the app is closed now. */
export const initiatePasskeyRegistration = async ({ keyStore, ...owner }: WithKeyStore & Owner) => {
  const { id: credentialId } = await keyStore.register({
    challenge: createChallenge(),
    rp: { id: getPasskeyDomain() },
    user: { id: owner.address, displayName: resolveUsername(owner) },
  });
  await keyStore.updateStoredPasskey(credentialId, { ...owner, credentialId, isPending: true });
  return credentialId;
};

/** Writes the phrase into the passkey. False if the authenticator didn't take it. */
export const completePasskeyRegistration = async ({
  keyStore,
  credentialId,
  mnemonic,
}: OfCredential & { mnemonic: string }) => {
  const written = await keyStore.addMnemonicToCredential({
    challenge: 'internal',
    rpId: getPasskeyDomain(),
    credentialId,
    largeBlob: mnemonic,
  });
  if (!written) return false;
  const record = (await keyStore.getStoredPasskeys()).find(other => other.credentialId === credentialId);
  if (record) await keyStore.updateStoredPasskey(credentialId, { ...record, isPending: undefined });
  return true;
};

/** Both steps of a backup. Rejects, and leaves no record, unless the phrase is really in the passkey. */
export const backUpPhraseInPasskey = async ({
  keyStore,
  mnemonic,
  ...owner
}: WithKeyStore & Owner & { mnemonic: string }) => {
  const credentialId = await initiatePasskeyRegistration({ keyStore, ...owner });
  try {
    if (!(await completePasskeyRegistration({ keyStore, credentialId, mnemonic })))
      throw new UnexpectedStateError('the passkey did not take the phrase');
  } catch (error) {
    await deleteStoredPasskey({ keyStore, credentialId });
    throw error;
  }
};

/** Asks the user to confirm with the passkey, and returns the recovery phrase in it. */
export const authenticatePasskey = async ({ keyStore, credentialId }: OfCredential) => {
  const { largeBlob } = await keyStore.authenticate({
    challenge: createChallenge(),
    rpId: getPasskeyDomain(),
    credentialId,
  });
  if (!largeBlob) throw new UnexpectedStateError('the passkey holds no phrase');
  return largeBlob;
};
