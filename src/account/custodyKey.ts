import '@/platform/randomSource';
import { bytesToHex } from '@noble/hashes/utils';
import type { Address, Hex } from 'viem';
import { english, generateMnemonic, type PrivateKeyAccount } from 'viem/accounts';
import { derivePhraseSeed } from './phraseSeed';
import { HDKey, privateKeyToAccount } from './signingCurve';

const derivationPath = "m/44'/60'/0'/0/0";

/** The key whose address owns the account. */
export type CustodyKey = {
  address: Address;
  privateKey: Hex;
  /** Absent when only the private key was found on the phone. */
  mnemonic?: { phrase: string; path: string; locale: 'en' };
  /** An EIP-191 personal message. */
  signMessage: (message: string) => Promise<Hex>;
  /** Signs the raw 32 bytes, without a prefix or further hashing. */
  signDigest: (digest: Hex) => Promise<Hex>;
  signTypedData: PrivateKeyAccount['signTypedData'];
};

/**
 * Deriving the address takes seconds on a phone: pass it if known, and derivation is deferred to the first
 * signature.
 */
export const custodyKeyFromPrivateKey = (
  privateKey: Hex,
  { phrase, address }: { phrase?: string; address?: Address } = {},
): CustodyKey => {
  let derived: PrivateKeyAccount | undefined;
  const getAccount = () => {
    derived ??= privateKeyToAccount(privateKey);
    return derived;
  };
  return {
    address: address ?? getAccount().address,
    privateKey,
    mnemonic: phrase ? { phrase, path: derivationPath, locale: 'en' } : undefined,
    signMessage: async message => getAccount().signMessage({ message }),
    signDigest: async hash => getAccount().sign({ hash }),
    signTypedData: async typedData => getAccount().signTypedData(typedData),
  };
};

/** Does not validate or normalize the phrase; the caller must. */
export const walletFromMnemonic = async ({ mnemonic }: { mnemonic: string }): Promise<CustodyKey> => {
  const { privateKey } = HDKey.fromMasterSeed(await derivePhraseSeed(mnemonic)).derive(derivationPath);
  if (!privateKey) throw new Error('The recovery phrase gives no key');
  return custodyKeyFromPrivateKey(`0x${bytesToHex(privateKey)}`, { phrase: mnemonic });
};

/** A new key with a phrase of 24 words. */
export const createCustodyKey = () => walletFromMnemonic({ mnemonic: generateMnemonic(english, 256) });
