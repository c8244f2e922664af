/*
 * Joins two separate hooks into one step: useVerifyCode owns the typed code and the message, while
 * useResendCode owns the sending and cooldown state of the button. CodeInput hands the digits to
 * change, which starts the verification by itself, so the page needs no submit button. Both hooks
 * work on the phone number from the route params.
 */
import { View } from 'react-native';
import { Button } from '@/components/buttons/Button';
import { ErrorText } from '@/components/onboarding/ErrorText';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { formatNationally } from '../OnboardingPhone/phoneNumbers';
import { CodeInput } from './CodeInput';
import { useResendCode } from './useResendCode';
import { codeLength, useVerifyCode } from './useVerifyCode';

const OnboardingVerifyPhoneScreenContent = ({ route: { params } }: ScreenProps<'OnboardingVerifyPhone'>) => {
  // With noBackWarning, going back from here asks for no confirmation; steps.test.tsx covers both
  // cases.
  useOnboardingScreen({ title: 'Verify phone number', noBackWarning: true });
  const { phone } = params;
  const { code, change, message, setMessage, isVerifying } = useVerifyCode({ phone });
  useSyncHeaderDisableCancel(isVerifying);
  const { resend, isSending, isWaiting } = useResendCode({
    phone,
    // The page has a single message. A failed resend replaces what the verification last reported,
    // and the next complete code clears it.
    onFailure: () => setMessage('Unable to re-send code'),
  });

  return (
    <StepPage>
      <Text2 color="muted">Enter code sent to {formatNationally(phone)}</Text2>
      <CodeInput codeLength={codeLength} value={code} onChange={change} autoFocus />
      <ErrorText message={message} />
      {isVerifying && <LoadingIndicator />}
      <View style={pageStyles.bottom}>
        <Button
          title="Resend code"
          variant="mutedSecondary"
          octiconName="sync"
          size="sm"
          disabled={isWaiting}
          loading={isSending}
          onPress={resend}
          style={pageStyles.button}
        />
      </View>
    </StepPage>
  );
};

/**
 * The name is also the key of this screen in onboardingScreens and the route name that types its
 * params.
 */
export const OnboardingVerifyPhoneScreen = buildScreen(
  { name: 'OnboardingVerifyPhone', avoidKeyboard: true, insetBottom: true },
  OnboardingVerifyPhoneScreenContent,
);
