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

/** Goes with requests as their bearer. */
export type AuthToken = { secret: string };

/** What the onboarding step about interests offers to choose from. */
export type OnboardingInterest = {
  type: string;
  content: {
    group?: { type: string; name: string; octiconName?: string; category?: { name: string; order: number } };
    [field: string]: unknown;
  };
};
