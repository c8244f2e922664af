import type { Area } from '../core/area';
import { activityHandlers } from './activity';
import { proxyRoutes } from './chains/proxy';
import { chainSwitches } from './chains/switches';
import { holdingHandlers } from './holdings';
import { paymentHandlers } from './payments';
import { scanHandlers } from './scan';
import { seedWallets } from './seed';
import { swapHandlers } from './swaps';
import { tokenHandlers } from './tokens';
import { walletHandlers } from './wallets';

export const walletArea: Area = {
  seed: seedWallets,
  handlers: [
    walletHandlers,
    scanHandlers,
    holdingHandlers,
    activityHandlers,
    paymentHandlers,
    tokenHandlers,
    swapHandlers,
  ],
  routes: { ...proxyRoutes, ...chainSwitches },
};
