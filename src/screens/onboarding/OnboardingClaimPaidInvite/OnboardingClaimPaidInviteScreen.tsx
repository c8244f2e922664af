import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ExclamationCircleIcon } from '@/components/onboarding/icons';
import { OnboardingFormField } from '@/components/onboarding/OnboardingFormField';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { RegistrationButtons } from '../OnboardingRegisterZun/RegistrationButtons';
import { useOnboardingRegisterZun } from '../OnboardingRegisterZun/useOnboardingRegisterZun';

const OnboardingClaimPaidInviteScreenContent = () => {
  useOnboardingScreen({ title: 'Claim paid invite', noBackWarning: true });
  const { colors } = useTheme();
  const registration = useOnboardingRegisterZun('OnboardingClaimPaidInvite');
  const [code, setCode] = useState('');
  const [isInvalid, setIsInvalid] = useState(false);

  const change = (text: string) => {
    setCode(text.trim());
    setIsInvalid(false);
  };
  const claim = () => {
    setIsInvalid(false);
    registration.startZunRegistration(code).catch(() => setIsInvalid(true));
  };

  return (
    <StepPage>
      <OnboardingFormField
        value={code}
        onChangeText={change}
        placeholder="Invite code"
        autoFocus
        autoCapitalize="characters"
        autoCorrect={false}
        autoComplete="off"
        keyboardType="default"
        maxLength={254}
        clearButtonMode="never"
        editable={!registration.registering}
        readOnly={registration.registering}
        returnKeyType="go"
        onSubmitEditing={code && !registration.registering ? claim : undefined}
      />
      {isInvalid && (
        <View style={styles.error} accessibilityLiveRegion="polite">
          <ExclamationCircleIcon size={16} color={colors.textDanger} />
          <Text2 size="sm" color="danger">
            Invalid invite code
          </Text2>
        </View>
      )}
      <RegistrationButtons registration={registration} disabled={!code} onPress={claim} />
    </StepPage>
  );
};

export const OnboardingClaimPaidInviteScreen = buildScreen(
  { name: 'OnboardingClaimPaidInvite', avoidKeyboard: true, insetBottom: true },
  OnboardingClaimPaidInviteScreenContent,
);

const styles = StyleSheet.create({ error: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 } });
