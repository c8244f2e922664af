import { ImpactFeedbackStyle, impactAsync } from 'expo-haptics';

const haptics = {
  /** One light impact. Needn't be awaited, and does nothing on devices without haptics. */
  triggerImpactAsync: async () => {
    try {
      await impactAsync(ImpactFeedbackStyle.Light);
    } catch {}
  },
};

export const useHaptics = () => haptics;
