import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { usePop } from '@/routing/useNavigationMethods';
import { formatDecimal } from '@/utilities/dollars';
import { findChainById } from '@/wallet/chains';
import { type DetailRow, DetailRows } from '../DetailRows';
import { modalInsets } from '../modalInsets';

const NftDetailsContent = ({ route }: ScreenProps<'WalletNftDetails'>) => {
  const { name, imageUrl, collection, tokenId, usdPrice, chainId } = route.params.nft;
  const { colors } = useTheme();
  const pop = usePop();
  const size = useWindowDimensions().width - sizes.s8;
  const chain = findChainById(chainId);
  const chainRows: DetailRow[] = chain
    ? [{ label: 'Chain', text: chain.name, before: <ChainImage chain={chain.key} style={styles.logo} /> }]
    : [];

  return (
    <>
      <WalletScreenHeader title={name ?? ''} onBackCallback={() => pop()} />
      <ScrollView contentContainerStyle={styles.content}>
        <View style={[styles.picture, { backgroundColor: colors.bgFaint }]}>
          <SimplerRemoteImage uri={imageUrl} width={size} height={size} />
        </View>
        <DetailRows
          rows={[
            { label: 'Collection', text: collection?.name },
            { label: 'Token ID', text: tokenId },
            { label: 'Floor Price', text: formatDecimal(usdPrice ?? 0) },
            ...chainRows,
          ]}
        />
      </ScrollView>
    </>
  );
};

export const WalletNftDetailsScreen = buildScreen(
  { name: 'WalletNftDetails', ...modalInsets },
  NftDetailsContent,
);

const styles = StyleSheet.create({
  content: { paddingHorizontal: sizes.s4, paddingBottom: sizes.s4, gap: sizes.s3 },
  picture: { borderRadius: 12, overflow: 'hidden' },
  logo: { width: 20, height: 20 },
});
