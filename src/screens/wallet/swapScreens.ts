import type { ScreenTable } from '@/components/screen/buildScreen';
import { WalletSwapScreen } from './WalletSwap/WalletSwapScreen';

export const swapScreens = { WalletSwap: () => WalletSwapScreen } satisfies ScreenTable;
