import type { ComponentType } from 'react';
import { BookmarksScreen } from '@/screens/Bookmarks/BookmarksScreen';
import { FeedDetailsScreen } from '@/screens/FeedDetails/FeedDetailsScreen';
import { FeedPreviewScreen } from '@/screens/FeedPreview/FeedPreviewScreen';
import { HomeScreen } from '@/screens/Home/HomeScreen';
import { LandingScreen } from '@/screens/Landing/LandingScreen';
import { NotFoundScreen } from '@/screens/NotFound/NotFoundScreen';
import { OnboardingImportWalletScreen } from '@/screens/OnboardingImportWallet/OnboardingImportWalletScreen';
import { OnboardingImportWalletHelpScreen } from '@/screens/OnboardingImportWalletHelp/OnboardingImportWalletHelpScreen';
import { OnboardingSignInScreen } from '@/screens/OnboardingSignIn/OnboardingSignInScreen';
import { RecoveryScreen } from '@/screens/Recovery/RecoveryScreen';
import { RecoveryBackupRecoveryPhraseScreen } from '@/screens/RecoveryBackupRecoveryPhrase/RecoveryBackupRecoveryPhraseScreen';
import { RecoveryConfirmScreen } from '@/screens/RecoveryConfirm/RecoveryConfirmScreen';
import { RecoveryInitiateScreen } from '@/screens/RecoveryInitiate/RecoveryInitiateScreen';
import { RecoveryNotFoundScreen } from '@/screens/RecoveryNotFound/RecoveryNotFoundScreen';
import { RecoveryStartScreen } from '@/screens/RecoveryStart/RecoveryStartScreen';
import { TrendingFeedScreen } from '@/screens/TrendingFeed/TrendingFeedScreen';
import type { RouteName } from './routes';

type Screen = ComponentType<never>;

/**
 * The screen of each route, taken from its file when it is first shown. A route without a screen shows "NotFound".
 * To add one, import it and name it here.
 */
const screens: { [Name in RouteName]?: () => Screen } = {
  NotFound: () => NotFoundScreen,
  Bookmarks: () => BookmarksScreen,
  Feed: () => HomeScreen,
  FeedDetails: () => FeedDetailsScreen,
  FeedPreview: () => FeedPreviewScreen,
  TrendingFeed: () => TrendingFeedScreen,
  Landing: () => LandingScreen,
  OnboardingImportWallet: () => OnboardingImportWalletScreen,
  OnboardingImportWalletHelp: () => OnboardingImportWalletHelpScreen,
  OnboardingSignIn: () => OnboardingSignInScreen,
  Recovery: () => RecoveryScreen,
  RecoveryBackupRecoveryPhrase: () => RecoveryBackupRecoveryPhraseScreen,
  RecoveryConfirm: () => RecoveryConfirmScreen,
  RecoveryInitiate: () => RecoveryInitiateScreen,
  RecoveryNotFound: () => RecoveryNotFoundScreen,
  RecoveryStart: () => RecoveryStartScreen,
};

export const getScreen = (name: RouteName): Screen => (screens[name] ?? (() => NotFoundScreen))();
