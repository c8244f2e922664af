import { useState } from 'react';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSkipConnectAddress } from '@/api/onboarding/signUpSteps';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useReportFailedRefresh } from '@/components/onboarding/useReportFailedRefresh';
import { useWaitForState } from '@/components/onboarding/useWaitForState';
import { buildScreen } from '@/components/screen/buildScreen';
import { ConnectAddress } from '@/components/users/ConnectAddress';

const routeName = 'OnboardingConnectAddress';
const step = 'connect_address';

const WaitForAddress = () => {
  useWaitForState({ routeName, step, isDone: state => state.handledConnectAddress, how: 'push', wait: 3000 });
  return null;
};

const OnboardingConnectAddressScreenContent = () => {
  useOnboardingScreen({ title: 'Verify an address' });
  const { trackEvent } = useAnalytics();
  const skipConnectAddress = useSkipConnectAddress();
  const refreshOnboardingState = useRefreshOnboardingState();
  const reportFailedRefresh = useReportFailedRefresh(step);
  const advance = useAdvance();
  const [isConnecting, setIsConnecting] = useState(false);

  const connect = () => {
    trackEvent(AmpEvent.ClickedOnboardingConnectAddress);
    setIsConnecting(true);
  };
  const skip = async () => {
    trackEvent(AmpEvent.SkippedConnectAddress);
    await skipConnectAddress();
    setIsConnecting(false);
    await refreshOnboardingState()
      .then(response => advance(routeName, response, 'navigate'))
      .catch(reportFailedRefresh);
  };

  return (
    <>
      <ConnectAddress
        loadingStateAfterConnectClick
        onConnectPressAfterNavigate={connect}
        onSkipPress={skip}
      />
      {isConnecting && <WaitForAddress />}
    </>
  );
};

export const OnboardingConnectAddressScreen = buildScreen(
  { name: routeName, insetBottom: true },
  OnboardingConnectAddressScreenContent,
);
