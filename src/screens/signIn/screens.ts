/*
 * Maps the route names of the sign-in flow to their screens. Other code navigates by these keys,
 * for example to Recovery after a proposal, so renaming one means changing its callers and the
 * name given to buildScreen as well.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { LandingScreen } from './Landing/LandingScreen';
import { OnboardingImportWalletScreen } from './OnboardingImportWallet/OnboardingImportWalletScreen';
import { OnboardingImportWalletHelpScreen } from './OnboardingImportWalletHelp/OnboardingImportWalletHelpScreen';
import { OnboardingSignInScreen } from './OnboardingSignIn/OnboardingSignInScreen';
import { RecoveryScreen } from './Recovery/RecoveryScreen';
import { RecoveryBackupRecoveryPhraseScreen } from './RecoveryBackupRecoveryPhrase/RecoveryBackupRecoveryPhraseScreen';
import { RecoveryConfirmScreen } from './RecoveryConfirm/RecoveryConfirmScreen';
import { RecoveryInitiateScreen } from './RecoveryInitiate/RecoveryInitiateScreen';
import { RecoveryNotFoundScreen } from './RecoveryNotFound/RecoveryNotFoundScreen';
import { RecoveryStartScreen } from './RecoveryStart/RecoveryStartScreen';

/**
 * Each entry is a function, so a screen is looked up when it is called and not while this table is
 * built. Using satisfies checks the shape but keeps the exact keys in the type, which an
 * annotation would widen.
 */
export const signInScreens = {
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
} satisfies ScreenTable;
