import { debugSuspenseEnabled } from '@/settings';

/** Exposes the debug flags to tools that can't import them. */
export const initDebugTools = () => {
  Object.assign(globalThis, { DEBUG_SUSPENSE_ENABLED: debugSuspenseEnabled });
};
