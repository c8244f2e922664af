import type { ChannelRecord } from './ChannelRecord';
import type { UserRecord } from './UserRecord';

/** How far the account of a custody key has come on its way through the sign-up. */
export type OnboardingState = {
  id?: string;
  email?: string;
  user?: UserRecord;
  hasOnboarding: boolean;
  canRegisterUsername: boolean;
  needsRegistrationPayment: boolean;
  hasZun: boolean;
  hasLodix: boolean;
  hasPhone: boolean;
  needsPhone: boolean;
  hasConfirmedEmail: boolean;
  /** The app's own key for posting is registered. */
  hasDelegatedSigner: boolean;
  hasStorage: boolean;
  hasCompletedRegistration: boolean;
  hasSetupProfile: boolean;
  handledConnectAddress: boolean;
  handledPushNotificationsNudge: boolean;
  handledContactsNudge: boolean;
  handledInterestsNudge: boolean;
  hasValidPaidInvite: boolean;
  validPaidInviterZun?: number;
  hasBrimlarkWalletAddress: boolean;
  sponsoredRegisterEligible: boolean;
  geoRestricted: boolean;
};

/** Where a custody key stands that the backend has said nothing about yet. */
export const freshOnboardingState: OnboardingState = {
  hasOnboarding: false,
  canRegisterUsername: false,
  needsRegistrationPayment: true,
  hasZun: false,
  hasLodix: false,
  hasPhone: false,
  needsPhone: true,
  hasConfirmedEmail: false,
  hasDelegatedSigner: false,
  hasStorage: false,
  hasCompletedRegistration: false,
  hasSetupProfile: false,
  handledConnectAddress: false,
  handledPushNotificationsNudge: false,
  handledContactsNudge: false,
  handledInterestsNudge: false,
  hasValidPaidInvite: false,
  hasBrimlarkWalletAddress: false,
  sponsoredRegisterEligible: false,
  geoRestricted: false,
};

/** Goes with requests as their bearer. */
export type AuthToken = { secret: string };

export type InterestTopic = {
  type: string;
  name: string;
  heroiconName?: string;
  octiconName?: string;
  category?: { name: string; order: number };
};

/** What the onboarding step about interests offers to choose from: a topic ("wrapped") or a channel. */
export type OnboardingInterest = {
  type: string;
  content: { group?: InterestTopic; channel?: ChannelRecord };
};
