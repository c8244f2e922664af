import { useWalletAltDataProvider } from '@/state/walletFlags';

export const ZERO_ADDRESS = '0x0000000000000000000000000000000000000000';

/** Whether a holding is its chain's own coin. */
export const isNative = ({ address }: { address?: string }) => !address || address === 'native';

export const tokenAnalyticsName = (token: { symbol?: string; chainId: number; address?: string }) =>
  `${token.symbol ?? ''} ${token.chainId}:${isNative(token) ? ZERO_ADDRESS : token.address?.toLowerCase()}`;

/** The parameters of a positions or portfolio request. */
export const useHoldingsParameters = (address: string) => {
  const [usesAltProvider] = useWalletAltDataProvider();
  return usesAltProvider ? { address, provider: 'd' } : { address };
};
