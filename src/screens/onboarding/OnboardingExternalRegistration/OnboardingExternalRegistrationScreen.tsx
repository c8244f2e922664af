import { View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { buildScreen } from '@/components/screen/buildScreen';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { openAddress } from '@/platform/openAddress';
import { unsupportedAccountsHelpUrl } from '@/settings';
import { useOnMount } from '@/utilities/hooks';

const OnboardingExternalRegistrationScreenContent = () => {
  const { trackEvent } = useAnalytics();
  useOnMount(() => trackEvent(AmpEvent.ShowOnboardingExternalRegistration));

  return (
    <StepPage>
      <StepView>
        <Text2 align="center">You need to purchase storage to use Brimlark.</Text2>
        <View>
          <Link title="Learn More" onPress={() => openAddress(unsupportedAccountsHelpUrl)} />
        </View>
      </StepView>
    </StepPage>
  );
};

export const OnboardingExternalRegistrationScreen = buildScreen(
  { name: 'OnboardingExternalRegistration', insetBottom: true },
  OnboardingExternalRegistrationScreenContent,
);
