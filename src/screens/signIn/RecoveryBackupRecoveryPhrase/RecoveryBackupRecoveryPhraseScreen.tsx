/*
 * Gives the user a new recovery phrase to back up, then proposes its key as the account's new one.
 * useNewKey prepares the wallet first, and the phrase appears only when it reports ready. Pressing
 * the backup button hands over to useProposeRecovery, which also does the navigation afterwards.
 */
import { setStringAsync } from 'expo-clipboard';
import { StyleSheet, View } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useBackGuard } from '@/components/onboarding/useBackGuard';
import { useSecretStyle } from '@/components/onboarding/useSecretStyle';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useNewKey } from './useNewKey';
import { useProposeRecovery } from './useProposeRecovery';

/**
 * Defined outside the component so that the guard gets the same function on every render.
 */
const stay = () => false;

const BackUp = ({ phrase }: { phrase: string }) => {
  const { colors, atoms } = useTheme();
  const secretStyle = useSecretStyle();
  const toast = useRootToast();
  const { propose, isProposing } = useProposeRecovery();
  // Block going back: continuing from the previous screen would replace the key being proposed.
  useBackGuard(isProposing ? stay : undefined);

  const copy = async () => {
    // A rejected write counts as false, so both ways of failing end in the same toast and the user
    // isn't left believing that the phrase was copied.
    const isCopied = await setStringAsync(phrase).catch(() => false);
    const place = { id: 'copy-phrase', placement: 'top' } as const;
    if (isCopied) toast.show('Copied to clipboard', place);
    else toast.show('Unable to copy to clipboard', { ...place, type: 'danger' });
  };

  return (
    <StepPage>
      <Text2>You'll need this phrase to log in to Vellomire. Please store it in a secure place.</Text2>
      <View style={[atoms.roundedLg, styles.phrase, { backgroundColor: colors.bgElevated }]}>
        <Text2 selectable size="lg" style={[atoms.fontMono, styles.words, secretStyle]}>
          {phrase}
        </Text2>
      </View>
      <View style={pageStyles.bottom}>
        <GuardedButton title="Copy to clipboard" variant="secondary" onPress={copy} />
        <ButtonV2 title="I backed up my recovery phrase" loading={isProposing} onPress={propose} />
      </View>
    </StepPage>
  );
};

const RecoveryBackupRecoveryPhraseScreenContent = () => {
  const { mnemonic } = useWallet();
  const { isReady, failure, retry } = useNewKey();
  // Tested before readiness, because a failed attempt leaves isReady false and would otherwise
  // look like endless loading. The failure is cleared only when a retry succeeds, so this stays up
  // while the retry runs.
  if (failure) return <FullScreenRetryableError error={failure} resetErrorBoundary={retry} />;
  // A phrase alone isn't enough: until useNewKey is ready, the wallet may still hold the earlier
  // key, and the user would back up a phrase that is about to be replaced.
  if (!isReady || !mnemonic) return <FullScreenLoadingIndicator message="Generating a new wallet" />;
  return <BackUp phrase={mnemonic} />;
};

export const RecoveryBackupRecoveryPhraseScreen = buildScreen(
  { name: 'RecoveryBackupRecoveryPhrase', avoidKeyboard: true, insetBottom: true },
  RecoveryBackupRecoveryPhraseScreenContent,
);

const styles = StyleSheet.create({
  phrase: { padding: sizes.s4 },
  words: { lineHeight: 28 },
});
