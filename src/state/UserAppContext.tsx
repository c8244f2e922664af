/*
 * Turns the user's record into one object of settings and limits with the gaps filled, and shares
 * it through a context. As long as there is no record, consumers get a default object made by the
 * same builder. The opt-out from channel streaks comes from a second query, the user's
 * preferences, and is merged in only when a record is there; if the preferences are still missing
 * then, it counts as false.
 */
import { useNonSuspenseUserAppContext } from '@/api/app/userAppContext';
import type {
  NewUserStatus,
  NotificationTab,
  QuibAction,
  UserAppContextRecord,
} from '@/api/records/UserAppContextRecord';
import { useNonSuspenseUserPreferences } from '@/api/settings/userPreferences';
import { createStateContext } from '@/utilities/createStateContext';

export type UserAppContext = {
  disableFollow: boolean;
  showConnectedApps: boolean;
  /** Channels that the user owns. */
  adminForChannelKeys: ReadonlySet<string>;
  modOfChannelKeys: ReadonlySet<string>;
  canUploadVideo: boolean;
  /** Whether this user's actions are sent to the experiment service. */
  statsigEnabled: boolean;
  shouldPromptForUserFollowsSyncContacts: boolean;
  quibActions: readonly QuibAction[];
  canAddQuibAction: boolean;
  notificationTabs?: readonly NotificationTab[];
  enabledVideoAutoplay: boolean;
  regularQuibByteLimit: number;
  longQuibByteLimit: number;
  optedOutChannelStreaks: boolean;
  newUserStatus?: NewUserStatus;
  userBoost?: { endsAt: number };
  higherClientEventSamplingRateEnabled: boolean;
  emailLoginDisabled: boolean;
};

/**
 * Stands in for a missing limit and, because the builder uses `||` instead of `??`, for a limit of
 * 0 too: 0 becomes 320, while 1024 stays 1024.
 */
const smallestByteLimit = 320;

/**
 * A missing canAddQuibAction counts as allowed, whereas a missing canAddLinks disables following.
 * The new user status, boost and notification tabs have no fallback and stay undefined.
 */
export const buildUserAppContext = (
  record: UserAppContextRecord,
  optedOutChannelStreaks = false,
): UserAppContext => ({
  disableFollow: !record.canAddLinks,
  showConnectedApps: record.showConnectedApps ?? false,
  adminForChannelKeys: new Set(record.adminForChannelKeys),
  modOfChannelKeys: new Set(record.modOfChannelKeys),
  canUploadVideo: record.canUploadVideo ?? false,
  statsigEnabled: record.statsigEnabled ?? false,
  shouldPromptForUserFollowsSyncContacts: record.shouldPromptForUserFollowsSyncContacts ?? false,
  quibActions: record.quibActions ?? [],
  canAddQuibAction: record.canAddQuibAction ?? true,
  notificationTabs: record.notificationTabsV2,
  enabledVideoAutoplay: record.enabledVideoAutoplay ?? false,
  regularQuibByteLimit: record.regularQuibByteLimit || smallestByteLimit,
  longQuibByteLimit: record.longQuibByteLimit || smallestByteLimit,
  optedOutChannelStreaks,
  newUserStatus: record.newUserStatus,
  userBoost: record.userBoost,
  higherClientEventSamplingRateEnabled: record.higherClientEventSamplingRateEnabled ?? false,
  emailLoginDisabled: record.emailLoginDisabled ?? false,
});

/**
 * Without a record, following stays enabled: building from an empty record would set disableFollow
 * to true.
 */
const defaults = buildUserAppContext({ canAddLinks: true });

/** Refetched on every sign-in and launch, however fresh the cached record is. */
const useSignedInUserAppContext = () => {
  const { data: record } = useNonSuspenseUserAppContext({}, { staleTime: 0 });
  const { data: preferences } = useNonSuspenseUserPreferences();
  return record
    ? buildUserAppContext(record, preferences?.result.preferences.optOutChannelStreaks)
    : defaults;
};

/** App-wide settings and limits of the signed-in user. */
export const [UserAppContextProvider, useUserAppContext] = createStateContext(
  useSignedInUserAppContext,
  defaults,
);
