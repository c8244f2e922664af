import type { ComponentType } from 'react';
import type { RouteName } from '@/routing/routes';
import { BookmarksScreen } from '@/screens/Bookmarks/BookmarksScreen';
import { FeedDetailsScreen } from '@/screens/FeedDetails/FeedDetailsScreen';
import { FeedPreviewScreen } from '@/screens/FeedPreview/FeedPreviewScreen';
import { HomeScreen } from '@/screens/Home/HomeScreen';
import { LandingScreen } from '@/screens/Landing/LandingScreen';
import { NewUserFollowInstructionsScreen } from '@/screens/NewUserFollowInstructions/NewUserFollowInstructionsScreen';
import { NotFoundScreen } from '@/screens/NotFound/NotFoundScreen';
import { OnboardingApprovalPendingScreen } from '@/screens/OnboardingApprovalPending/OnboardingApprovalPendingScreen';
import { OnboardingBackUpMnemonicScreen } from '@/screens/OnboardingBackUpMnemonic/OnboardingBackUpMnemonicScreen';
import { OnboardingClaimPaidInviteScreen } from '@/screens/OnboardingClaimPaidInvite/OnboardingClaimPaidInviteScreen';
import { OnboardingContactsNudge } from '@/screens/OnboardingContactsNudge/OnboardingContactsNudge';
import { OnboardingDisplayNameAndBioScreen } from '@/screens/OnboardingDisplayNameAndBio/OnboardingDisplayNameAndBioScreen';
import { OnboardingEmailScreen } from '@/screens/OnboardingEmail/OnboardingEmailScreen';
import { OnboardingEmailConfirmationScreen } from '@/screens/OnboardingEmailConfirmation/OnboardingEmailConfirmationScreen';
import { OnboardingExternalRegistrationScreen } from '@/screens/OnboardingExternalRegistration/OnboardingExternalRegistrationScreen';
import { OnboardingImportWalletScreen } from '@/screens/OnboardingImportWallet/OnboardingImportWalletScreen';
import { OnboardingImportWalletHelpScreen } from '@/screens/OnboardingImportWalletHelp/OnboardingImportWalletHelpScreen';
import { OnboardingInterestsScreen } from '@/screens/OnboardingInterests/OnboardingInterestsScreen';
import { OnboardingPhoneScreen } from '@/screens/OnboardingPhone/OnboardingPhoneScreen';
import { OnboardingProfilePictureScreen } from '@/screens/OnboardingProfilePicture/OnboardingProfilePictureScreen';
import { OnboardingPushNotificationsNudgeScreen } from '@/screens/OnboardingPushNotificationsNudge/OnboardingPushNotificationsNudgeScreen';
import { OnboardingRegisterLodixScreen } from '@/screens/OnboardingRegisterLodix/OnboardingRegisterLodixScreen';
import { OnboardingRegisterZunScreen } from '@/screens/OnboardingRegisterZun/OnboardingRegisterZunScreen';
import { OnboardingSignInScreen } from '@/screens/OnboardingSignIn/OnboardingSignInScreen';
import { OnboardingVerifyPhoneScreen } from '@/screens/OnboardingVerifyPhone/OnboardingVerifyPhoneScreen';
import { QuibScreen } from '@/screens/Quib/QuibScreen';
import { QuibQuotesScreen } from '@/screens/QuibReactions/QuibQuotesScreen';
import { QuibReactionUsersScreen } from '@/screens/QuibReactions/QuibReactionUsersScreen';
import { QuibRequibUsersScreen } from '@/screens/QuibReactions/QuibRequibUsersScreen';
import { QuibWatchUsersScreen } from '@/screens/QuibReactions/QuibWatchUsersScreen';
import { RecoveryScreen } from '@/screens/Recovery/RecoveryScreen';
import { RecoveryBackupRecoveryPhraseScreen } from '@/screens/RecoveryBackupRecoveryPhrase/RecoveryBackupRecoveryPhraseScreen';
import { RecoveryConfirmScreen } from '@/screens/RecoveryConfirm/RecoveryConfirmScreen';
import { RecoveryInitiateScreen } from '@/screens/RecoveryInitiate/RecoveryInitiateScreen';
import { RecoveryNotFoundScreen } from '@/screens/RecoveryNotFound/RecoveryNotFoundScreen';
import { RecoveryStartScreen } from '@/screens/RecoveryStart/RecoveryStartScreen';
import { SelectCountryScreen } from '@/screens/SelectCountry/SelectCountryScreen';
import { TrendingFeedScreen } from '@/screens/TrendingFeed/TrendingFeedScreen';

type Screen = ComponentType<never>;

/**
 * The screen of each route, taken from its file when it is first shown. A route without a screen shows "NotFound".
 * To add one, import it and name it here.
 */
const screens: { [Name in RouteName]?: () => Screen } = {
  Bookmarks: () => BookmarksScreen,
  Feed: () => HomeScreen,
  FeedDetails: () => FeedDetailsScreen,
  FeedPreview: () => FeedPreviewScreen,
  Landing: () => LandingScreen,
  NewUserFollowInstructions: () => NewUserFollowInstructionsScreen,
  NotFound: () => NotFoundScreen,
  OnboardingApprovalPending: () => OnboardingApprovalPendingScreen,
  OnboardingBackUpMnemonic: () => OnboardingBackUpMnemonicScreen,
  OnboardingClaimPaidInvite: () => OnboardingClaimPaidInviteScreen,
  OnboardingContactsNudge: () => OnboardingContactsNudge,
  OnboardingDisplayNameAndBio: () => OnboardingDisplayNameAndBioScreen,
  OnboardingEmail: () => OnboardingEmailScreen,
  OnboardingEmailConfirmation: () => OnboardingEmailConfirmationScreen,
  OnboardingExternalRegistration: () => OnboardingExternalRegistrationScreen,
  OnboardingImportWallet: () => OnboardingImportWalletScreen,
  OnboardingImportWalletHelp: () => OnboardingImportWalletHelpScreen,
  OnboardingInterests: () => OnboardingInterestsScreen,
  OnboardingPhone: () => OnboardingPhoneScreen,
  OnboardingProfilePicture: () => OnboardingProfilePictureScreen,
  OnboardingPushNotificationsNudge: () => OnboardingPushNotificationsNudgeScreen,
  OnboardingRegisterLodix: () => OnboardingRegisterLodixScreen,
  OnboardingRegisterZun: () => OnboardingRegisterZunScreen,
  OnboardingSignIn: () => OnboardingSignInScreen,
  OnboardingVerifyPhone: () => OnboardingVerifyPhoneScreen,
  Quib: () => QuibScreen,
  QuibQuotes: () => QuibQuotesScreen,
  QuibReactionUsers: () => QuibReactionUsersScreen,
  QuibRequibUsers: () => QuibRequibUsersScreen,
  QuibWatchUsers: () => QuibWatchUsersScreen,
  Recovery: () => RecoveryScreen,
  RecoveryBackupRecoveryPhrase: () => RecoveryBackupRecoveryPhraseScreen,
  RecoveryConfirm: () => RecoveryConfirmScreen,
  RecoveryInitiate: () => RecoveryInitiateScreen,
  RecoveryNotFound: () => RecoveryNotFoundScreen,
  RecoveryStart: () => RecoveryStartScreen,
  SelectCountry: () => SelectCountryScreen,
  TrendingFeed: () => TrendingFeedScreen,
};

export const hasScreen = (name: RouteName) => name in screens;

export const getScreen = (name: RouteName): Screen => (screens[name] ?? (() => NotFoundScreen))();
