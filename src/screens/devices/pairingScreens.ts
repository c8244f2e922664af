/*
 * Maps route names to the screens for the device list, pairing and passkey backup. Each entry is a
 * function, so a screen is looked up only when its entry is called, though the imports above are
 * static. `satisfies` checks the table against ScreenTable and still keeps the exact keys in its
 * type.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import {
  MyDevicesAddADesktopDeviceScreen,
  MyDevicesAddAMobileDeviceScreen,
  MyDevicesScreen,
} from './MyDevices/MyDevicesScreens';
import { OnboardingSignInAnotherDeviceScreen } from './OnboardingSignInAnotherDevice/OnboardingSignInAnotherDeviceScreen';
import { PasskeysBackupExistingUserScreen } from './PasskeysBackup/PasskeysBackupExistingUserScreen';
import { PasskeysBackupScreen } from './PasskeysBackup/PasskeysBackupScreen';
import {
  OnboardingSignInWithDesktopInitiateScreen,
  OnboardingSignInWithDesktopScreen,
  OnboardingSignInWithWalletInitiateScreen,
} from './ReceivePhrase/desktopScreens';
import { OnboardingSignInWithMobileScreen } from './ReceivePhrase/OnboardingSignInWithMobileScreen';

/** The screens on which the recovery phrase travels: to another device, or into a passkey. */
export const pairingScreens = {
  MyDevices: () => MyDevicesScreen,
  MyDevicesAddADesktopDevice: () => MyDevicesAddADesktopDeviceScreen,
  MyDevicesAddAMobileDevice: () => MyDevicesAddAMobileDeviceScreen,
  OnboardingSignInAnotherDevice: () => OnboardingSignInAnotherDeviceScreen,
  // The keys of the screens from ReceivePhrase equal the `name` that each one gives to
  // buildScreen.
  OnboardingSignInWithDesktop: () => OnboardingSignInWithDesktopScreen,
  OnboardingSignInWithDesktopInitiate: () => OnboardingSignInWithDesktopInitiateScreen,
  OnboardingSignInWithMobile: () => OnboardingSignInWithMobileScreen,
  // Draws the same component as the desktop initiate entry, so a change to that flow shows on both
  // routes.
  OnboardingSignInWithWalletInitiate: () => OnboardingSignInWithWalletInitiateScreen,
  PasskeysBackup: () => PasskeysBackupScreen,
  PasskeysBackupExistingUser: () => PasskeysBackupExistingUserScreen,
} satisfies ScreenTable;
