import { ImpactFeedbackStyle, impactAsync } from 'expo-haptics';

const haptics = {
  /** One light impact. Nobody has to wait for it, and a phone without it simply stays still. */
  triggerImpactAsync: async () => {
    try {
      await impactAsync(ImpactFeedbackStyle.Light);
    } catch {}
  },
};

export const useHaptics = () => haptics;
