/*
 * Maps the token route names to their screens. Mind the names: Token opens the search screen,
 * while TokenOverview opens TokenScreen.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { ContractAddressTransitionScreen } from './ContractAddressTransition/ContractAddressTransitionScreen';
import { TokenSearchScreen } from './Token/TokenSearchScreen';
import { TokenScreen } from './TokenOverview/TokenScreen';

export const tokensScreens = {
  Token: () => TokenSearchScreen,
  ContractAddressTransition: () => ContractAddressTransitionScreen,
  TokenOverview: () => TokenScreen,
} satisfies ScreenTable;
