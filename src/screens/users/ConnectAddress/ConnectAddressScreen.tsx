/*
 * Offers to verify an address by connecting it or by asking for an email link. The shared
 * ConnectAddress component does the work; this screen only records which way was chosen and then
 * closes.
 */
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { buildScreen } from '@/components/screen/buildScreen';
import { ConnectAddress } from '@/components/users/ConnectAddress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';

const ConnectAddressScreenContent = () => {
  const { trackEvent } = useAnalytics();
  const navigateAfterWork = useNavigateAfterWork();
  // Both choices end alike, so they differ only in the event. Popping one screen returns to
  // whichever opened this one, such as the ENS form.
  const finish = (event: string) => {
    trackEvent(event);
    return navigateAfterWork(({ pop }) => pop());
  };
  return (
    <ConnectAddress
      skipButtonTextOverride="Email me a link"
      onConnectPressAfterNavigate={() => finish(AmpEvent.ClickedConnectAddress)}
      onSkipPress={() => finish(AmpEvent.ClickedEmailMeALinkConnectAddress)}
    />
  );
};

export const ConnectAddressScreen = buildScreen({ name: 'ConnectAddress' }, ConnectAddressScreenContent);
