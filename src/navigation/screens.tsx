/*
 * Maps route names to screen components and answers two questions about a name: whether it has an
 * entry, and which component to show. Both answers come from one table of functions. A name
 * without an entry gets the NotFound screen instead of an error, so a forgotten entry shows when
 * the route is opened, not when the code is compiled.
 */
import type { ComponentType } from 'react';
import type { RouteName } from '@/routing/routes';
import { NotFoundScreen } from '@/screens/app/NotFound/NotFoundScreen';
import { BookmarksScreen } from '@/screens/feed/Bookmarks/BookmarksScreen';
import { FeedDetailsScreen } from '@/screens/feed/FeedDetails/FeedDetailsScreen';
import { FeedPreviewScreen } from '@/screens/feed/FeedPreview/FeedPreviewScreen';
import { HomeScreen } from '@/screens/feed/Home/HomeScreen';
import { TrendingFeedScreen } from '@/screens/feed/TrendingFeed/TrendingFeedScreen';
import { NewUserFollowInstructionsScreen } from '@/screens/onboarding/NewUserFollowInstructions/NewUserFollowInstructionsScreen';
import { OnboardingApprovalPendingScreen } from '@/screens/onboarding/OnboardingApprovalPending/OnboardingApprovalPendingScreen';
import { OnboardingBackUpMnemonicScreen } from '@/screens/onboarding/OnboardingBackUpMnemonic/OnboardingBackUpMnemonicScreen';
import { OnboardingClaimPaidInviteScreen } from '@/screens/onboarding/OnboardingClaimPaidInvite/OnboardingClaimPaidInviteScreen';
import { OnboardingContactsNudge } from '@/screens/onboarding/OnboardingContactsNudge/OnboardingContactsNudge';
import { OnboardingDisplayNameAndBioScreen } from '@/screens/onboarding/OnboardingDisplayNameAndBio/OnboardingDisplayNameAndBioScreen';
import { OnboardingEmailScreen } from '@/screens/onboarding/OnboardingEmail/OnboardingEmailScreen';
import { OnboardingEmailConfirmationScreen } from '@/screens/onboarding/OnboardingEmailConfirmation/OnboardingEmailConfirmationScreen';
import { OnboardingExternalRegistrationScreen } from '@/screens/onboarding/OnboardingExternalRegistration/OnboardingExternalRegistrationScreen';
import { OnboardingInterestsScreen } from '@/screens/onboarding/OnboardingInterests/OnboardingInterestsScreen';
import { OnboardingPhoneScreen } from '@/screens/onboarding/OnboardingPhone/OnboardingPhoneScreen';
import { OnboardingProfilePictureScreen } from '@/screens/onboarding/OnboardingProfilePicture/OnboardingProfilePictureScreen';
import { OnboardingPushNotificationsNudgeScreen } from '@/screens/onboarding/OnboardingPushNotificationsNudge/OnboardingPushNotificationsNudgeScreen';
import { OnboardingRegisterLodixScreen } from '@/screens/onboarding/OnboardingRegisterLodix/OnboardingRegisterLodixScreen';
import { OnboardingRegisterZunScreen } from '@/screens/onboarding/OnboardingRegisterZun/OnboardingRegisterZunScreen';
import { OnboardingVerifyPhoneScreen } from '@/screens/onboarding/OnboardingVerifyPhone/OnboardingVerifyPhoneScreen';
import { SelectCountryScreen } from '@/screens/onboarding/SelectCountry/SelectCountryScreen';
import { QuibScreen } from '@/screens/quibs/Quib/QuibScreen';
import { QuibQuotesScreen } from '@/screens/quibs/QuibReactions/QuibQuotesScreen';
import { QuibReactionUsersScreen } from '@/screens/quibs/QuibReactions/QuibReactionUsersScreen';
import { QuibRequibUsersScreen } from '@/screens/quibs/QuibReactions/QuibRequibUsersScreen';
import { QuibWatchUsersScreen } from '@/screens/quibs/QuibReactions/QuibWatchUsersScreen';
import { LandingScreen } from '@/screens/signIn/Landing/LandingScreen';
import { OnboardingImportWalletScreen } from '@/screens/signIn/OnboardingImportWallet/OnboardingImportWalletScreen';
import { OnboardingImportWalletHelpScreen } from '@/screens/signIn/OnboardingImportWalletHelp/OnboardingImportWalletHelpScreen';
import { OnboardingSignInScreen } from '@/screens/signIn/OnboardingSignIn/OnboardingSignInScreen';
import { RecoveryScreen } from '@/screens/signIn/Recovery/RecoveryScreen';
import { RecoveryBackupRecoveryPhraseScreen } from '@/screens/signIn/RecoveryBackupRecoveryPhrase/RecoveryBackupRecoveryPhraseScreen';
import { RecoveryConfirmScreen } from '@/screens/signIn/RecoveryConfirm/RecoveryConfirmScreen';
import { RecoveryInitiateScreen } from '@/screens/signIn/RecoveryInitiate/RecoveryInitiateScreen';
import { RecoveryNotFoundScreen } from '@/screens/signIn/RecoveryNotFound/RecoveryNotFoundScreen';
import { RecoveryStartScreen } from '@/screens/signIn/RecoveryStart/RecoveryStartScreen';

/**
 * With never as the props type, a component with any props of its own fits, so screens that take
 * different route params can share one table. In return, the type no longer tells which props a
 * screen needs.
 */
type Screen = ComponentType<never>;

/**
 * The screen of each route, taken from its file when it is first shown. A route without a screen shows "NotFound".
 * To add one, import it and name it here.
 */
const screens: { [Name in RouteName]?: () => Screen } = {
  // Each entry is a function, so the import is read when getScreen calls it and not while the
  // table is built. Naming the component directly would read it at once, which goes wrong if an
  // import cycle means that the screen's module is still loading. Keys are checked against
  // RouteName: a misspelled one is a type error, a missing one is not.
  Bookmarks: () => BookmarksScreen,
  // The names differ here: HomeScreen draws the Feed route.
  Feed: () => HomeScreen,
  FeedDetails: () => FeedDetailsScreen,
  FeedPreview: () => FeedPreviewScreen,
  // An entry doesn't make a route reachable; that depends on the stack that is mounted. For a
  // signed-in user, pushing Landing does nothing.
  Landing: () => LandingScreen,
  // Can be the first screen of the signed-in stack, with nothing beneath it to go back to.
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
  // RootStack registers this route for signed-in and signed-out users alike, so its screen can't
  // count on an account.
  SelectCountry: () => SelectCountryScreen,
  TrendingFeed: () => TrendingFeedScreen,
};

/**
 * Tells a real entry from the fallback, which the result of getScreen doesn't show. NotFound gives
 * true and a route left out of the table gives false, though getScreen returns NotFoundScreen for
 * both.
 */
export const hasScreen = (name: RouteName) => name in screens;

/**
 * Takes the function of the name, or one that returns NotFoundScreen, and calls it. The result is
 * the component itself, not a new wrapper, so a name gives the same component each time. React
 * would unmount a screen and lose its state if its component changed between renders.
 */
export const getScreen = (name: RouteName): Screen => (screens[name] ?? (() => NotFoundScreen))();
