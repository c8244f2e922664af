import { StyleSheet, View } from 'react-native';
import { useTokenLinks } from '@/api/wallet/tokens';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { useUnmediatedReplace } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { NoTokensFound } from '../NoTokensFound';

const styles = StyleSheet.create({ page: { padding: sizes.s4 } });

const spinner = <LoadingIndicator style={styles.page} />;

const ContractAddressTransition = ({ route: { params } }: ScreenProps<'ContractAddressTransition'>) => {
  const replace = useUnmediatedReplace();
  const ticker = useTokenLinks({ ticker: params.address }).data.tokens[0]?.ticker;
  // Only while focused: `replace` acts on the screen in front.
  useOnFocus(() => {
    if (ticker) replace('Token', { ticker: encodeURI(ticker) });
  }, ticker);

  if (ticker) return spinner;
  return (
    <View style={styles.page}>
      <NoTokensFound address={params.address} />
    </View>
  );
};

/** Looks for a token at an address, and gives way to the page of its ticker. */
export const ContractAddressTransitionScreen = buildScreen(
  { name: 'ContractAddressTransition', customLoadingIndicator: spinner },
  ContractAddressTransition,
);
