import { useState } from 'react';
import { View } from 'react-native';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { EmailField } from '@/components/onboarding/EmailField';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useTheme } from '@/components/theme/ThemeProvider';
import { openAddress } from '@/platform/openAddress';
import { webOrigin } from '@/settings';
import { isEmailValid } from '@/utilities/isEmailValid';
import { useSubmitEmail } from './useSubmitEmail';

const Terms = () => {
  const { styles } = useTheme();
  const page = (title: string, path: string) => (
    <TextWithPress style={styles.colorLink} onPress={() => openAddress(`${webOrigin}${path}`)}>
      {title}
    </TextWithPress>
  );
  return (
    <Text2 size="sm" color="muted" align="center">
      By continuing, you agree to our {page('Terms of Service', '/~/terms-of-use')} and{' '}
      {page('Privacy Policy', '/~/privacy-policy')}.
    </Text2>
  );
};

const OnboardingEmailScreenContent = () => {
  useOnboardingScreen({ title: 'Enter email address', noBackWarning: true });
  const { email: knownEmail = '' } = useCachedOnboardingState().result.state;
  const [email, setEmail] = useState(knownEmail);
  const { submit, isBusy } = useSubmitEmail();
  const canContinue = isEmailValid(email);
  const send = () => submit(email);

  return (
    <StepPage>
      <EmailField value={email} onChange={setEmail} onSubmit={canContinue && !isBusy ? send : undefined} />
      <View style={pageStyles.bottom}>
        <Terms />
        <ButtonV2 title="Continue" disabled={!canContinue} loading={isBusy} onPress={send} />
      </View>
    </StepPage>
  );
};

export const OnboardingEmailScreen = buildScreen(
  { name: 'OnboardingEmail', avoidKeyboard: true, insetBottom: true },
  OnboardingEmailScreenContent,
);
