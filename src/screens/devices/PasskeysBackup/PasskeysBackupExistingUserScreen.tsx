/*
 * Offers a signed-in user a passkey backup of the recovery phrase. The screen works out whether a
 * backup exists and whether this device has the phrase, and those two facts choose both the text
 * and the buttons. A successful backup sets local state in the screen, which swaps the text and
 * removes the buttons, and then closes it. Dismissing stores a flag and closes the screen without
 * a backup.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { buildScreen } from '@/components/screen/buildScreen';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { isBackedUpInPasskey } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress } from '@/platform/openAddress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { usePop } from '@/routing/useNavigationMethods';
import { passkeysLearnMoreUrl } from '@/settings';
import { setSecureItem } from '@/storage/items';
import { userDismissedPasskeysKey } from '@/storage/keys';
import { useAsyncFlag } from '@/utilities/hooks';
import { missingPhrase } from '../PairingNotice';
import { useBackUpInPasskey } from './useBackUpInPasskey';

/**
 * The border of the small disc has the page's background colour, so it looks like a gap cut out of
 * the large one.
 */
const KeyInCloud = () => {
  const { colors } = useTheme();
  return (
    <View style={[styles.disc, styles.key, { backgroundColor: colors.actionSecondary }]}>
      <Ionicons name="key" size={44} color={colors.textLink} />
      <View
        style={[
          styles.disc,
          styles.cloud,
          { backgroundColor: colors.actionPrimary, borderColor: colors.bgAppStart },
        ]}
      >
        <Ionicons name="cloud" size={18} color={colors.textLight} />
      </View>
    </View>
  );
};

/**
 * The order matters: an account that is already backed up says so even when this device lacks the
 * phrase. With isBackedUp true and hasPhrase false the first line wins, and the missing-phrase
 * text is for accounts without a backup.
 */
const describe = ({ isBackedUp, hasPhrase }: { isBackedUp: boolean; hasPhrase: boolean }) => {
  if (isBackedUp) return 'Your recovery phrase has been backed up.';
  if (!hasPhrase) return missingPhrase;
  return 'Encrypt your account with a passkey and never lose access to it again.';
};

/**
 * Without the phrase there is nothing to back up, so Continue is left out and only the dismiss
 * button remains.
 */
const Choices = ({ hasPhrase, onBackedUp }: { hasPhrase: boolean; onBackedUp: () => void }) => {
  const backUp = useBackUpInPasskey();
  const { trackEvent } = useAnalytics();
  const pop = usePop();
  const navigateAfterWork = useNavigateAfterWork();
  const reportFailure = useFailureToast();

  const { run, isBusy } = useAsyncAction(
    async () => {
      const { isBackedUp } = await backUp();
      // A backup can end without success and without throwing. The screen then stays as it was,
      // with no toast, and the user can press Continue again.
      if (!isBackedUp) return;
      // Told before the navigation, so the parent already shows the backed-up text while the
      // screen is closing. This also unmounts these buttons, though the action still has its last
      // step to run.
      onBackedUp();
      await navigateAfterWork(actions => actions.pop());
    },
    { onError: reportFailure },
  );

  const dismiss = () => {
    // The write isn't awaited, so the screen closes without waiting for storage.
    void setSecureItem({ key: userDismissedPasskeysKey, value: true });
    trackEvent(AmpEvent.PasskeysEnrollPromptDismissed);
    pop();
  };

  return (
    <View style={pageStyles.bottom}>
      {hasPhrase && <ButtonV2 title="Continue" loading={isBusy} onPress={run} />}
      <ButtonV2 title="Don't ask me again" variant="faint-text" onPress={dismiss} />
    </View>
  );
};

const PasskeysBackupExistingUser = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const { address, mnemonic } = useWallet();
  const hasPhrase = !!mnemonic;
  // Covers a backup made during this visit, so the screen needn't look it up again.
  const [isJustBackedUp, setIsJustBackedUp] = useState(false);
  // The hook has to stay on the left of ||. On the right it would be skipped once isJustBackedUp
  // is true, and React fails when the number of hooks changes between renders.
  const isBackedUp =
    useAsyncFlag(() => isBackedUpInPasskey({ keyStore, address }), address) || isJustBackedUp;
  return (
    <StepPage>
      <StepView>
        <KeyInCloud />
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          Secure with Passkey
        </Text2>
        <Text2 color="muted" align="center">
          {describe({ isBackedUp, hasPhrase })}
        </Text2>
        <View>
          <Link
            title="Learn More"
            size="sm"
            onPress={() => openAddress(passkeysLearnMoreUrl).catch(trackError)}
          />
        </View>
      </StepView>
      {!isBackedUp && <Choices hasPhrase={hasPhrase} onBackedUp={() => setIsJustBackedUp(true)} />}
    </StepPage>
  );
};

/**
 * The screen gets no parameters: the address and the phrase come from the wallet hook.
 */
export const PasskeysBackupExistingUserScreen = buildScreen(
  { name: 'PasskeysBackupExistingUser', insetBottom: true },
  PasskeysBackupExistingUser,
);

/**
 * A radius of 48 is half of the 96-point disc, which makes it a circle. The 38-point badge needs
 * only 19, and a larger radius still gives a circle. The negative offsets let the badge stick out
 * 4 points past the corner.
 */
const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center', borderRadius: 48 },
  key: { width: 96, height: 96, marginBottom: sizes.s2 },
  cloud: { position: 'absolute', right: -4, bottom: -4, width: 38, height: 38, borderWidth: 3 },
});
