/*
 * Maps the route names of the onboarding screens to functions that return their components.
 * Navigation elsewhere uses these same names, as when the phone verification opens
 * OnboardingRegisterZun, so renaming a key means changing its callers too. A new screen needs both
 * an import and an entry here; the import alone makes no route.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { NewUserFollowInstructionsScreen } from './NewUserFollowInstructions/NewUserFollowInstructionsScreen';
import { OnboardingApprovalPendingScreen } from './OnboardingApprovalPending/OnboardingApprovalPendingScreen';
import { OnboardingBackUpMnemonicScreen } from './OnboardingBackUpMnemonic/OnboardingBackUpMnemonicScreen';
import { OnboardingBrimlarkSignerScreen } from './OnboardingBrimlarkSigner/OnboardingBrimlarkSignerScreen';
import { OnboardingClaimPaidInviteScreen } from './OnboardingClaimPaidInvite/OnboardingClaimPaidInviteScreen';
import { OnboardingConnectAddressScreen } from './OnboardingConnectAddress/OnboardingConnectAddressScreen';
import { OnboardingContactsNudge } from './OnboardingContactsNudge/OnboardingContactsNudge';
import { OnboardingDisplayNameAndBioScreen } from './OnboardingDisplayNameAndBio/OnboardingDisplayNameAndBioScreen';
import { OnboardingEmailScreen } from './OnboardingEmail/OnboardingEmailScreen';
import { OnboardingEmailConfirmationScreen } from './OnboardingEmailConfirmation/OnboardingEmailConfirmationScreen';
import { OnboardingExternalRegistrationScreen } from './OnboardingExternalRegistration/OnboardingExternalRegistrationScreen';
import { OnboardingInterestsScreen } from './OnboardingInterests/OnboardingInterestsScreen';
import { OnboardingPhoneScreen } from './OnboardingPhone/OnboardingPhoneScreen';
import { OnboardingProfilePictureScreen } from './OnboardingProfilePicture/OnboardingProfilePictureScreen';
import { OnboardingPushNotificationsNudgeScreen } from './OnboardingPushNotificationsNudge/OnboardingPushNotificationsNudgeScreen';
import { OnboardingRegisterLodixScreen } from './OnboardingRegisterLodix/OnboardingRegisterLodixScreen';
import { OnboardingRegisterZunScreen } from './OnboardingRegisterZun/OnboardingRegisterZunScreen';
import { OnboardingVerifyPhoneScreen } from './OnboardingVerifyPhone/OnboardingVerifyPhoneScreen';
import { SelectCountryScreen } from './SelectCountry/SelectCountryScreen';

/**
 * The functions put off reading each component until they are called. If a screen module imports,
 * directly or not, something that needs this table, the cycle can then finish loading before the
 * component is read. They do not load the modules lazily, since the imports above run at once. The
 * satisfies check tests the entries against ScreenTable but keeps the exact keys in the type, so
 * that they can serve as a union of route names.
 */
export const onboardingScreens = {
  NewUserFollowInstructions: () => NewUserFollowInstructionsScreen,
  OnboardingApprovalPending: () => OnboardingApprovalPendingScreen,
  OnboardingBackUpMnemonic: () => OnboardingBackUpMnemonicScreen,
  OnboardingBrimlarkSigner: () => OnboardingBrimlarkSignerScreen,
  OnboardingClaimPaidInvite: () => OnboardingClaimPaidInviteScreen,
  OnboardingConnectAddress: () => OnboardingConnectAddressScreen,
  // The one component here whose name lacks the Screen ending; its key still follows the pattern
  // of the others.
  OnboardingContactsNudge: () => OnboardingContactsNudge,
  OnboardingDisplayNameAndBio: () => OnboardingDisplayNameAndBioScreen,
  OnboardingEmail: () => OnboardingEmailScreen,
  OnboardingEmailConfirmation: () => OnboardingEmailConfirmationScreen,
  OnboardingExternalRegistration: () => OnboardingExternalRegistrationScreen,
  OnboardingInterests: () => OnboardingInterestsScreen,
  // Also opened from the code step, with an errorMessage param, when a new code would not help.
  OnboardingPhone: () => OnboardingPhoneScreen,
  OnboardingProfilePicture: () => OnboardingProfilePictureScreen,
  OnboardingPushNotificationsNudge: () => OnboardingPushNotificationsNudgeScreen,
  OnboardingRegisterLodix: () => OnboardingRegisterLodixScreen,
  OnboardingRegisterZun: () => OnboardingRegisterZunScreen,
  OnboardingVerifyPhone: () => OnboardingVerifyPhoneScreen,
  // Not a step in itself: it hands its result to the screen that opened it through a callback in
  // its params.
  SelectCountry: () => SelectCountryScreen,
} satisfies ScreenTable;
