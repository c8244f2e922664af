/*
 * Shows the phone form of onboarding: a country picker, a number field and buttons to continue or
 * skip. Only the raw text and the country are kept as state here; the international number is
 * derived from both on each render, and Continue stays disabled until that gives a result. Sending
 * and skipping come from usePhoneSteps, whose busy flags drive the buttons and are passed on to
 * the header hook.
 */
import { useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, useWindowDimensions, View } from 'react-native';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { ErrorText } from '@/components/onboarding/ErrorText';
import { OnboardingFormField, OnboardingFormFieldLabel } from '@/components/onboarding/OnboardingFormField';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import {
  type CountryCode,
  describeCountry,
  getInitialCountry,
  isSupportedCountry,
  readPhoneNumber,
  supportedCountries,
} from './phoneNumbers';
import { usePhoneSteps } from './usePhoneSteps';

const CountryField = ({
  country,
  onChange,
}: {
  country: CountryCode;
  onChange: (country: CountryCode) => void;
}) => {
  const { colors, atoms } = useTheme();
  // The country code scales with the user's font size.
  const width = 56 + 60 * useWindowDimensions().fontScale;
  const navigate = useNavigate();
  // The picker is a screen of its own, so the choice comes back through a callback in the route's
  // params and not as a return value.
  const choose = () =>
    navigate('SelectCountry', {
      // The check also narrows the code to CountryCode. A code that the phone library doesn't
      // support leaves the country as it was.
      onSelect: code => isSupportedCountry(code) && onChange(code),
      currentCode: country,
      allowedCountyCodes: supportedCountries,
    });
  return (
    <View style={{ width }}>
      <OnboardingFormFieldLabel label="Country" />
      <Press
        accessibilityLabel={`Country: ${describeCountry(country)}`}
        onPress={choose}
        style={[styles.country, atoms.rounded, atoms.border]}
      >
        <Text2 numberOfLines={1}>{describeCountry(country)}</Text2>
        <Octicons name="chevron-down" color={colors.textMuted} />
      </Press>
    </View>
  );
};

/**
 * Both variants run the same skip action. The flag only decides whether the user is told
 * beforehand that skipping means paying the onchain fees.
 */
const Skip = ({ onPress, isBusy }: { onPress: () => void; isBusy: boolean }) => {
  const { needsRegistrationPayment } = useCachedOnboardingState().result.state;
  if (!needsRegistrationPayment) {
    return (
      <Button
        title="Skip phone verification →"
        variant="muted"
        size="sm"
        fontWeight="normal"
        loading={isBusy}
        onPress={onPress}
        style={pageStyles.button}
      />
    );
  }
  return (
    <View style={styles.sponsoring}>
      <Text2 color="muted">
        Brimlark may sponsor onchain fees if you verify a phone number in a supported region.
      </Text2>
      <Link title="Skip and pay for onchain fees →" disabled={isBusy} onPress={onPress} />
    </View>
  );
};

const OnboardingPhoneScreenContent = ({ route: { params } }: ScreenProps<'OnboardingPhone'>) => {
  useOnboardingScreen({ title: 'Enter phone' });
  // Passed uncalled, so React runs it for the first render only and later renders keep the user's
  // choice.
  const [country, setCountry] = useState(getInitialCountry);
  const [text, setText] = useState('');
  const { message, sendCode, isSending, skip, isSkipping } = usePhoneSteps(params ?? {});
  useSyncHeaderDisableCancel(isSending || isSkipping);
  // Because it is derived, changing the country rereads the same text: "030 901820" gives
  // +4930901820 for DE but nothing for US. A number typed with its own prefix, such as "+49 30
  // 901820", gives the same result under either.
  const phone = readPhoneNumber(text, country);
  const phoneInput = useRef<TextInputInstance>(null);
  // Focus the number field after returning from the country list.
  useOnFocus(() => phoneInput.current?.focus());

  const submit = async () => {
    // The keyboard's go key also ends up here and isn't held back by the button's disabled state,
    // so both conditions are checked again.
    if (!phone || isSending) return;
    await sendCode(phone);
    // The field is emptied only once sendCode has resolved, so the number stays in view while the
    // code is being sent. Empty text reads as no number, which disables Continue again.
    setText('');
  };

  return (
    <StepPage>
      <View style={styles.fields}>
        <CountryField country={country} onChange={setCountry} />
        <OnboardingFormField
          label="Phone number"
          inputRef={phoneInput}
          containerStyle={styles.phone}
          value={text}
          onChangeText={typed => setText(typed.trim())}
          autoFocus
          autoComplete="tel"
          keyboardType="phone-pad"
          returnKeyType="go"
          onSubmitEditing={submit}
        />
      </View>
      <ErrorText message={message} />
      <View style={pageStyles.bottom}>
        <Skip onPress={skip} isBusy={isSkipping} />
        <Button
          title="Continue"
          size="sm"
          disabled={!phone}
          loading={isSending}
          onPress={submit}
          style={pageStyles.button}
        />
      </View>
    </StepPage>
  );
};

export const OnboardingPhoneScreen = buildScreen(
  { name: 'OnboardingPhone', avoidKeyboard: true, insetBottom: true },
  OnboardingPhoneScreenContent,
);

const styles = StyleSheet.create({
  fields: { flexDirection: 'row', gap: sizes.s3 },
  country: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: sizes.s3,
  },
  phone: { flex: 1 },
  sponsoring: { gap: sizes.s2 },
});
