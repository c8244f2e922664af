import { createHash, pbkdf2Sync } from 'node:crypto';
import { entropyToMnemonic } from '@scure/bip39';
import { english, type HDAccount, HDKey, hdKeyToAccount } from 'viem/accounts';
import { seededPhrase } from '../seededPhrase';
import { seededUsername } from '../users/people';

/** A seeded person's recovery phrase. Anybody can derive it from the username: for local use only. */
export const phraseOf = (username: string) =>
  username === seededUsername
    ? seededPhrase
    : entropyToMnemonic(createHash('sha256').update(username).digest().subarray(0, 16), english);

const keys = new Map<string, HDAccount>();

/** Node's own PBKDF2 is many times faster than the one behind `mnemonicToAccount`. */
const deriveKey = (phrase: string) =>
  hdKeyToAccount(HDKey.fromMasterSeed(pbkdf2Sync(phrase, 'mnemonic', 2048, 64, 'sha512')));

/** A seeded person's custody key, derived on first use. */
export const keyOf = (username: string) => {
  const key = keys.get(username) ?? deriveKey(phraseOf(username));
  keys.set(username, key);
  return key;
};

/** Which of these people owns the address. Checks the keys already derived before deriving more. */
export const ownerOf = (address: string, usernames: string[]) =>
  [...usernames.filter(username => keys.has(username)), ...usernames].find(
    username => keyOf(username).address.toLowerCase() === address,
  );
