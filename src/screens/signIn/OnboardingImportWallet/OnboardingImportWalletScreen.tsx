/*
 * Signs the user in with a typed recovery phrase. The raw text is this screen's state; the phrase,
 * its validity and the message are derived from it on each render, and Continue hands the phrase
 * to useSignInWithPhrase. While that runs, its isBusy flag locks the field, the links and the way
 * back. The links lead to a help page and to account recovery, for users who can't find the phrase
 * or have lost it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Textarea } from '@/components/fields/Textarea';
import { Octicons } from '@/components/glyphs/glyphSets';
import { ErrorText } from '@/components/onboarding/ErrorText';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { readTypedPhrase } from '@/components/onboarding/recoveryPhrase';
import { StepPage } from '@/components/onboarding/StepPage';
import { useBackGuard } from '@/components/onboarding/useBackGuard';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useRecoverAccount } from '@/components/onboarding/useRecoverAccount';
import { useSecretStyle } from '@/components/onboarding/useSecretStyle';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen } from '@/components/screen/buildScreen';
import { Link } from '@/components/text/Link';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useUnfocusInputs } from '@/state/UnfocusInputs';
import { useSignInWithPhrase } from './useSignInWithPhrase';

/**
 * A controlled field for the secret words. Capitalisation, correction, spell checking and autofill
 * are each turned off, which asks the system neither to alter the words nor to treat them as a
 * login. It takes several props because platforms differ: textContentType is for iOS,
 * importantForAutofill for Android. The field can't be edited while busy, so the text on show
 * stays the one being imported.
 */
const PhraseField = ({
  value,
  onChange,
  isBusy,
}: {
  value: string;
  onChange: (text: string) => void;
  isBusy: boolean;
}) => {
  const { atoms } = useTheme();
  const secretStyle = useSecretStyle();
  return (
    <Textarea
      accessibilityLabel="Recovery phrase"
      value={value}
      onChangeText={onChange}
      editable={!isBusy}
      autoFocus
      autoCapitalize="none"
      autoCorrect={false}
      spellCheck={false}
      autoComplete="off"
      textContentType="none"
      importantForAutofill="no"
      inputStyle={[{ height: 120 }, atoms.fontMono, secretStyle]}
    />
  );
};

const ImportWallet = () => {
  useOnboardingScreen({ title: 'Log in with recovery phrase', noBackWarning: true });
  const { colors } = useTheme();
  const { unfocusInputs } = useUnfocusInputs();
  const push = usePush();
  const recoverAccount = useRecoverAccount();
  const { signIn, isBusy } = useSignInWithPhrase();
  useSyncHeaderDisableCancel(isBusy);
  // Block going back: the sign-in would continue and pull the user out of another screen.
  useBackGuard(isBusy ? () => false : undefined);
  const [text, setText] = useState('');
  // Derived rather than stored, so it can't lag behind the text. Continue stays disabled until
  // isValid is true, and signIn gets this phrase, not the raw text.
  const { phrase, isValid, message } = readTypedPhrase(text);

  // The field is cleared only after a truthy result. Otherwise the text stays, and the user can
  // correct one word without typing the rest again.
  const proceed = async () => {
    unfocusInputs();
    // Clear the phrase: this screen stays mounted under the next sign-up step.
    if (await signIn(phrase)) setText('');
  };

  return (
    <StepPage>
      <Link size="sm" disabled={isBusy} onPress={() => push('OnboardingImportWalletHelp')}>
        <Octicons name="question" size={14} color={colors.textLink} /> How do I find my recovery phrase
      </Link>
      <PhraseField value={text} onChange={setText} isBusy={isBusy} />
      <View style={styles.right}>
        <Link size="sm" title="Lost recovery phrase?" disabled={isBusy} onPress={recoverAccount} />
      </View>
      <ErrorText message={message} />
      <View style={pageStyles.bottom}>
        <ButtonV2 title="Continue" disabled={!isValid} loading={isBusy} onPress={proceed} />
      </View>
    </StepPage>
  );
};

/**
 * The field takes focus on mount, so the keyboard is up from the start while Continue sits at the
 * bottom; hence avoidKeyboard.
 */
export const OnboardingImportWalletScreen = buildScreen(
  { name: 'OnboardingImportWallet', avoidKeyboard: true, insetBottom: true },
  ImportWallet,
);

const styles = StyleSheet.create({
  right: { flexDirection: 'row', justifyContent: 'flex-end' },
});
