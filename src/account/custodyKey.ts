import '@/platform/randomSource';
import { type Address, type Hex, toHex } from 'viem';
import {
  english,
  generateMnemonic,
  mnemonicToAccount,
  type PrivateKeyAccount,
  privateKeyToAccount,
} from 'viem/accounts';

const derivationPath = "m/44'/60'/0'/0/0";

/** The key whose address owns the account. */
export type CustodyKey = {
  address: Address;
  privateKey: Hex;
  /** Absent when only the private key was found on the phone. */
  mnemonic?: { phrase: string; path: string; locale: 'en' };
  /** An EIP-191 personal message. */
  signMessage: (message: string) => Promise<Hex>;
  /** The 32 bytes as they are, without prefix or further hashing. */
  signDigest: (digest: Hex) => Promise<Hex>;
  signTypedData: PrivateKeyAccount['signTypedData'];
};

export const custodyKeyFromPrivateKey = (privateKey: Hex, phrase?: string): CustodyKey => {
  const account = privateKeyToAccount(privateKey);
  return {
    address: account.address,
    privateKey,
    mnemonic: phrase ? { phrase, path: derivationPath, locale: 'en' } : undefined,
    signMessage: message => account.signMessage({ message }),
    signDigest: hash => account.sign({ hash }),
    signTypedData: account.signTypedData,
  };
};

/** Derives from the phrase exactly as given: whether it is a good one is the caller's to check. */
export const walletFromMnemonic = ({ mnemonic }: { mnemonic: string }): CustodyKey => {
  const { privateKey } = mnemonicToAccount(mnemonic, { path: derivationPath }).getHdKey();
  if (!privateKey) throw new Error('The recovery phrase gives no key');
  return custodyKeyFromPrivateKey(toHex(privateKey), mnemonic);
};

/** A new key with a phrase of 24 words. */
export const createCustodyKey = () => walletFromMnemonic({ mnemonic: generateMnemonic(english, 256) });
