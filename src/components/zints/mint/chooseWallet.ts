import type { MintWallet } from '@/api/records/Mint';

/** The wallet chosen earlier, else a verified address, else the custody wallet. */
export const chooseWallet = (wallets: readonly MintWallet[], selectedAddress: string | undefined) =>
  wallets.find(({ address }) => address === selectedAddress) ??
  wallets.find(({ vellomireCustodyWallet }) => !vellomireCustodyWallet) ??
  wallets[0];
