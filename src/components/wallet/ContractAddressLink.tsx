import type { StyleProp, TextStyle } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFetchContractAddress } from '@/api/wallet/tokens';
import { TextWithPress } from '@/components/text/TextWithPress';
import { currentScreen } from '@/routing/navigationActions';
import { usePush } from '@/routing/useNavigationMethods';

/** A contract address in a text. Opens its token, or a search for it if the backend knows none yet. */
export const ContractAddressLink = ({
  address,
  style,
  onPressAnalyticsCallback,
}: {
  address: string;
  style: StyleProp<TextStyle>;
  onPressAnalyticsCallback: () => void;
}) => {
  const push = usePush();
  const { trackEvent } = useAnalytics();
  const fetchContractAddress = useFetchContractAddress();

  const open = async () => {
    onPressAnalyticsCallback();
    trackEvent(SharedAmpEvent.ClickCALink, { address });
    const screen = currentScreen();
    const found = await fetchContractAddress({ ca: address }).catch(() => undefined);
    // People may have gone elsewhere meanwhile, such as to "Send".
    if (currentScreen() !== screen) return;
    if (found?.token) push('TokenOverview', { ca: found.token.ca, chain: found.token.chain });
    else if (found) push('ContractAddressTransition', { address });
  };
  return (
    <TextWithPress style={style} suppressHighlighting onPress={open}>
      {address}
    </TextWithPress>
  );
};
