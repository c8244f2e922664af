import type { ChannelRecord } from './ChannelRecord';
import type { UserRecord } from './UserRecord';

/** The sign-up progress of a custody key's account. */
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
  /** The app's signer key is registered. */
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

/** The initial state, before the backend has returned one. */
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

/** The bearer token for requests. */
export type AuthToken = { secret: string };

export type InterestTopic = {
  type: string;
  name: string;
  heroiconName?: string;
  octiconName?: string;
  category?: { name: string; order: number };
};

/** An option on the interests step: a topic ("wrapped") or a channel. */
export type OnboardingInterest = {
  type: string;
  content: { group?: InterestTopic; channel?: ChannelRecord };
};
