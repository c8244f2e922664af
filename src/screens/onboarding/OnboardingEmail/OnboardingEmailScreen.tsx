import { useState } from 'react';
import { View } from 'react-native';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { EmailField } from '@/components/onboarding/EmailField';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { Terms } from '@/components/onboarding/Terms';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen } from '@/components/screen/buildScreen';
import { isEmailValid } from '@/utilities/isEmailValid';
import { useSubmitEmail } from './useSubmitEmail';

const OnboardingEmailScreenContent = () => {
  useOnboardingScreen({ title: 'Enter email address', noBackWarning: true });
  const { email: knownEmail = '' } = useCachedOnboardingState().result.state;
  const [email, setEmail] = useState(knownEmail);
  const { submit, isBusy } = useSubmitEmail();
  useSyncHeaderDisableCancel(isBusy);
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
