import { createStateContext } from '@/utilities/createStateContext';
import { useFeatureGate } from './Experimentation';

const useGates = () => ({
  brimlarkWallet: useFeatureGate('brimlark_wallet').value,
  scheduledQuibs: useFeatureGate('scheduled_quibs').value,
});

/** The features that the whole app asks about; off for everybody who is signed out. */
export const [GlobalGateProvider, useGlobalGate] = createStateContext(useGates, {
  brimlarkWallet: false,
  scheduledQuibs: false,
});
