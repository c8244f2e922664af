import type { ScreenTable } from '@/components/screen/buildScreen';
import { WalletNftDetailsScreen } from './collectibles/WalletNftDetailsScreen';
import { WalletNftsScreen } from './collectibles/WalletNftsScreen';
import { ContractAddressTransitionScreen } from './tokens/ContractAddressTransition/ContractAddressTransitionScreen';
import { TokenSearchScreen } from './tokens/Token/TokenSearchScreen';
import { TokenScreen } from './tokens/TokenOverview/TokenScreen';
import { WalletScreen } from './Wallet/WalletScreen';
import { WalletSendScreen } from './WalletSend/WalletSendScreen';
import { WalletSwapScreen } from './WalletSwap/WalletSwapScreen';

export const walletScreens = {
  Wallet: () => WalletScreen,
  WalletSend: () => WalletSendScreen,
  WalletNfts: () => WalletNftsScreen,
  WalletNftDetails: () => WalletNftDetailsScreen,
  WalletSwap: () => WalletSwapScreen,
  Token: () => TokenSearchScreen,
  ContractAddressTransition: () => ContractAddressTransitionScreen,
  TokenOverview: () => TokenScreen,
} satisfies ScreenTable;
