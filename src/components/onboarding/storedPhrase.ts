import { setStringAsync } from 'expo-clipboard';
import { askToChoose } from '@/platform/askToChoose';
import { getSecureItem, readSecureItem } from '@/storage/items';
import { mnemonicStorageKey, unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';

type Wording = { title: string; copied: string };

const currentAccount: Wording = {
  title: 'Save your recovery phrase',
  copied:
    "Your recovery phrase is copied to your clipboard. Keep it safe. You'll need it to sign in or finish setting up your account.",
};

const previousAccount: Wording = {
  title: 'Save your previous account recovery phrase',
  copied:
    'The recovery phrase from your previos account creation is copied to your clipboard. Keep it safe. You may need it to sign in and finish setting up your account.',
};

const wordings = { currentAccount, previousAccount };

/** The stored recovery phrase; an empty string if it is missing or unreadable. */
export const readStoredPhrase = () => getSecureItem({ key: mnemonicStorageKey, fallback: '' });

const copy = async (phrase: string, { title, copied }: Wording) => {
  if (!(await setStringAsync(phrase))) throw new Error('The phrase could not be copied');
  await askToChoose({
    title,
    message: copied,
    choices: { saved: { text: 'OK, I saved it', isPreferred: true } },
  });
  storage.delete(unsavedAccountKey);
};

const showNotice = (title: string) => askToChoose({ title, choices: { ok: { text: 'OK' } } });

/** Returns false if the phrase could not be given to the user; the caller must not delete it then. */
const withStoredPhrase = async (deliver: (phrase: string) => Promise<void>) => {
  try {
    // Rejects if the phrase can't be read now: it may be there.
    const phrase = await readSecureItem<string>({ key: mnemonicStorageKey });
    if (phrase) await deliver(phrase);
    else await showNotice('Sadly we could not find a mnemonic in your keychain\n:(');
    return true;
  } catch (error) {
    const reason = error instanceof Error ? error.message : String(error);
    await showNotice(`Error reading mnemonic: ${reason}`);
    return false;
  }
};

export const copyStoredPhrase = () => withStoredPhrase(phrase => copy(phrase, currentAccount));

/** Offers to copy the phrase of an account that has no other backup. */
export const offerStoredPhrase = (account: keyof typeof wordings) =>
  withStoredPhrase(async phrase => {
    const wording = wordings[account];
    const answer = await askToChoose({
      title: wording.title,
      message: 'Copy the phrase to the clipboard before you go on?',
      choices: {
        copy: { text: 'Copy phrase', isPreferred: true },
        proceed: { text: 'Go on without copying' },
      },
    });
    if (answer === 'copy') await copy(phrase, wording);
  });

/** Call before a key is removed from this device. Returns false if its phrase was never seen, and can't be given now. */
export const offerUnseenPhrase = async (address: string | undefined, account: keyof typeof wordings) =>
  storage.getString(unsavedAccountKey) !== address || offerStoredPhrase(account);
