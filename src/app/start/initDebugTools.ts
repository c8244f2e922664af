import { debugSuspenseEnabled } from '@/settings';

/** Makes the switches known to tools that can't import them. */
export const initDebugTools = () => {
  Object.assign(globalThis, { DEBUG_SUSPENSE_ENABLED: debugSuspenseEnabled });
};
