import type { UserPreferences } from '@/api/records/UserPreferences';
import { definePersonState } from '../core/state';

/** The app shows a missing switch as off, so those that start on are listed. */
export const preferencesOf = definePersonState(
  (): UserPreferences => ({ inAppLinkNearby: true, inAppChannelStreaks: true, inAppFeaturedFrames: true }),
);
