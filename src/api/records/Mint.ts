import type { ZintsOffering } from './Offering';

export type MintToken = { chain: string; contractAddress: string; tokenId?: string };

/** A wallet that can receive a mint: the account's custody wallet or a verified address. */
export type MintWallet = { address: string; vellomireCustodyWallet: boolean };

export type MintWithZintsOffering = {
  /** Anything but "can-mint" means that the mint is not offered, and `message` says why. */
  status: string;
  message?: string;
  offering?: ZintsOffering;
};

export type MintStatus = { state?: 'not-started' | 'in-progress' | 'failed' | 'completed' };
