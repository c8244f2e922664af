/*
 * Holds the header and animation options for the screens of two route groups, one for signing in
 * and up and one for account recovery. These are plain tables built once at load, typed by the
 * routes they belong to. Small presets are spread into the entries, and a later spread or key
 * replaces an earlier one of the same name.
 */
import { headerLeftAligned } from '@/components/screen/LeftAlignedHeader';
import type { recoveryRoutes, unauthedRoutes } from '@/routing/routes';
import { type ScreenOptionsOf, withoutHeader } from '../stackOptions';
import { adminScreenOptions, debugScreenOptions, signedKeyRequestOptions } from './commonScreens';

/** A step without a back gesture: a large title and a close button. */
const step = (headerTitle: string) => ({ headerTitle, header: headerLeftAligned() });

/**
 * Hiding the built-in back button and rendering nothing on the left are separate options, so both
 * are set. They change only the header, not the gestures.
 */
const withoutBack = { headerBackVisible: false, headerLeft: () => null };

/**
 * Without the const assertion the value would widen to string, which the animation option doesn't
 * accept. Screens that don't spread this leave the animation to their navigator's options.
 */
const animated = { animation: 'default' } as const;

/**
 * The invite code screen writes out its header because step passes no arguments to
 * headerLeftAligned, and so can't hide the cancel button.
 */
export const unauthedScreenOptions: ScreenOptionsOf<typeof unauthedRoutes> = {
  Landing: withoutHeader,
  OnboardingSignIn: { ...step('Sign in to an existing account'), ...animated },
  OnboardingSignInWithMobile: { ...step('Pair with an existing device'), ...animated },
  OnboardingSignInWithDesktop: { title: 'Pair with desktop', ...animated },
  OnboardingSignInAnotherDevice: { title: 'Sign in another device', ...animated },
  OnboardingSignInWithDesktopInitiate: withoutHeader,
  OnboardingSignInWithWalletInitiate: withoutHeader,
  OnboardingImportWallet: { ...step('Enter your recovery phrase'), ...animated },
  OnboardingImportWalletHelp: { ...step('How to find your recovery phrase'), ...animated },
  OnboardingBackUpMnemonic: withoutHeader,
  OnboardingEmail: step('Enter email address'),
  OnboardingPhone: step('Verify phone'),
  OnboardingVerifyPhone: step('Verify phone'),
  OnboardingEmailConfirmation: step('Verify your email'),
  OnboardingApprovalPending: step('Invite not found'),
  OnboardingExternalRegistration: step('External registration'),
  OnboardingRegisterZun: step(''),
  OnboardingClaimPaidInvite: {
    headerTitle: 'Enter invite code',
    header: headerLeftAligned({ hideCancel: true }),
    headerBackVisible: true,
  },
  OnboardingRegisterLodix: step('Pick a username'),
  OnboardingBrimlarkSigner: step('Create App Key'),
  OnboardingConnectAddress: step(''),
  OnboardingPushNotificationsNudge: step(''),
  OnboardingContactsNudge: step(''),
  ...adminScreenOptions,
  PasskeysBackup: { title: '', ...withoutBack },
  RecoveryInitiate: { ...step('Enter your email'), ...animated },
  RecoveryConfirm: step('Check your email'),
  RecoveryStart: { title: 'Account Recovery' },
  RecoveryNotFound: { title: 'Account Recovery' },
  SignedKeyRequest: signedKeyRequestOptions,
  ...debugScreenOptions,
};

/**
 * The phrase backup takes withoutBack, so its header offers no way back to the screen before it.
 */
export const recoveryScreenOptions: ScreenOptionsOf<typeof recoveryRoutes> = {
  Recovery: { title: 'Account Recovery' },
  RecoveryBackupRecoveryPhrase: { title: 'Back up recovery phrase', ...withoutBack },
};
