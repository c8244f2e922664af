/*
 * Maps route names to the connected apps screens, as a table that the type checker compares with
 * `ScreenTable`.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { AdvancedSignersScreen } from './AdvancedSigners/AdvancedSignersScreen';
import { SignedKeyRequestScreen } from './SignedKeyRequest/SignedKeyRequestScreen';
import { SignerRemoveScreen } from './SignerRemove/SignerRemoveScreen';
import { SignerRemoveBroadcastingScreen } from './SignerRemoveBroadcasting/SignerRemoveBroadcastingScreen';
import { SignersScreen } from './Signers/SignersScreen';
import { SignInWithVellomireScreen } from './SignInWithVellomire/SignInWithVellomireScreen';

/**
 * Each value is a function that returns the component, not the component itself. `satisfies`
 * checks the shape but keeps the exact keys in the type, which an annotation would widen.
 */
export const connectedAppsScreens = {
  AdvancedSigners: () => AdvancedSignersScreen,
  SignedKeyRequest: () => SignedKeyRequestScreen,
  SignerRemove: () => SignerRemoveScreen,
  SignerRemoveBroadcasting: () => SignerRemoveBroadcastingScreen,
  Signers: () => SignersScreen,
  SignInWithVellomire: () => SignInWithVellomireScreen,
} satisfies ScreenTable;
