/*
 * Shows the username form: the typed name is looked up, and the answer both appears as a note and
 * helps to unlock Continue. The trimmed name is used throughout, so the name that was looked up,
 * described and validated is the one that gets registered. If registration finds the name gone,
 * markTaken feeds that back into the known answers, which changes the note and disables the button
 * without another lookup.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { CheckmarkCircleIcon, ExclamationCircleIcon } from '@/components/onboarding/icons';
import { OnboardingFormField } from '@/components/onboarding/OnboardingFormField';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useAvailability } from './useAvailability';
import { useRegisterUsername } from './useRegisterUsername';
import { describeUsername, isUsernameValid, maxUsernameLength, type UsernameNote } from './username';

const noteColors = { hint: 'muted', error: 'danger', success: 'success', taken: 'danger' } as const;

/**
 * The live region lets Android's screen reader announce a changed note without interrupting its
 * current speech. Both error and taken are red, but only taken has an icon.
 */
const Note = ({ kind, text }: UsernameNote) => {
  const { colors } = useTheme();
  return (
    <View style={styles.note} accessibilityLiveRegion="polite">
      {kind === 'success' && <CheckmarkCircleIcon height={16} color={colors.textSuccess} />}
      {kind === 'taken' && <ExclamationCircleIcon size={16} color={colors.textDanger} />}
      <Text2 size="sm" color={noteColors[kind]} style={styles.text}>
        {text}
      </Text2>
    </View>
  );
};

const OnboardingRegisterLodixScreenContent = () => {
  useOnboardingScreen({ title: 'Pick a username' });
  const [text, setText] = useState('');
  // The field keeps surrounding spaces while the rest of the screen ignores them: "wren " is
  // looked up as "wren" and not refused for its space.
  const name = text.trim();
  const { availability, markTaken } = useAvailability(name);
  const { register, isBusy } = useRegisterUsername({ onTaken: markTaken });
  useSyncHeaderDisableCancel(isBusy);
  const note = describeUsername(name, availability);
  // No answer yet counts as checking. After a failed lookup the availability is "unreachable", not
  // undefined, so the spinner stops.
  const isChecking = name !== '' && availability === undefined;
  // Both conditions are needed, because names are looked up without being validated first and an
  // answer alone doesn't make a name acceptable.
  const canContinue = availability === 'available' && isUsernameValid(name);

  return (
    <StepPage>
      <OnboardingFormField
        value={text}
        onChangeText={typed => setText(typed.toLowerCase())}
        placeholder="Username"
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="name"
        maxLength={maxUsernameLength}
        returnKeyType="go"
        onSubmitEditing={() => canContinue && !isBusy && register(name)}
      />
      {note && <Note {...note} />}
      <View style={pageStyles.bottom}>
        <ButtonV2
          title="Continue"
          disabled={!canContinue}
          loading={isBusy || isChecking}
          onPress={() => register(name)}
        />
      </View>
    </StepPage>
  );
};

export const OnboardingRegisterLodixScreen = buildScreen(
  { name: 'OnboardingRegisterLodix', avoidKeyboard: true, insetBottom: true },
  OnboardingRegisterLodixScreenContent,
);

const styles = StyleSheet.create({
  note: { flexDirection: 'row', gap: sizes.s1 },
  text: { flex: 1 },
});
