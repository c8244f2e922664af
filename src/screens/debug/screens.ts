import type { ScreenTable } from '@/components/screen/buildScreen';
import { DebugConnectWalletScreen } from './DebugConnectWallet/DebugConnectWalletScreen';
import { DebugEmbeddedWalletScreen } from './DebugEmbeddedWallet/DebugEmbeddedWalletScreen';
import { DebugMenuScreen } from './DebugMenu/DebugMenuScreen';

export const debugScreens = {
  DebugMenu: () => DebugMenuScreen,
  DebugConnectWallet: () => DebugConnectWalletScreen,
  DebugEmbeddedWallet: () => DebugEmbeddedWalletScreen,
} satisfies ScreenTable;
