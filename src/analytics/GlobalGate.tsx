/*
 * Gathers feature gates into one object that a context shares. The wallet gate is on only if its
 * flag is on and an embedded wallet is available.
 */
import { isEmbeddedWalletAvailable } from '@/platform/embeddedWallet';
import { createStateContext } from '@/utilities/createStateContext';
import { useFeatureGate } from './Experimentation';

const useGates = () => ({
  brimlarkWallet: useFeatureGate('brimlark_wallet').value && isEmbeddedWalletAvailable,
  scheduledQuibs: useFeatureGate('scheduled_quibs').value,
});

/** App-wide feature gates; all off when signed out. */
export const [GlobalGateProvider, useGlobalGate] = createStateContext(useGates, {
  brimlarkWallet: false,
  scheduledQuibs: false,
});
