import {
  useInvalidateWalletActivity,
  useInvalidateWalletPortfolio,
  useInvalidateWalletPositions,
} from '@/api/wallet/holdings';

/** Marks stale what a mined transaction changes, for every address. */
export const useInvalidateHoldings = () => {
  const positions = useInvalidateWalletPositions();
  const portfolio = useInvalidateWalletPortfolio();
  const activity = useInvalidateWalletActivity();
  return () => void Promise.all([positions(), portfolio(), activity()]);
};
