import { StyleSheet, View } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { PurchaseButton } from '@/components/connectedApps/PurchaseButton';
import { Octicons } from '@/components/glyphs/glyphSets';
import { FlashList } from '@/components/lists/FlashList';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type AdvancedSignerProduct, getAdvancedSignerProducts } from '@/state/advancedSigners';
import { ListIntro } from '../common/ListIntro';

/** The quibs that a product of this price, in cents, stores; undefined for the cheap ones. */
const storedQuibsFor = (price = 0) => (price >= 900 ? Math.ceil(price / 300) * 5000 : undefined);

const AdvancedSigner = ({ productId, productName }: AdvancedSignerProduct) => {
  const { colors, atoms } = useTheme();
  const { getAvailableOffering, hasPurchasedOffering } = useInAppPurchases();
  const product = getAvailableOffering({ productId });
  if (!product) return null;
  const storedQuibs = storedQuibsFor(product.price);
  return (
    <View style={[styles.row, atoms.borderT]}>
      <View style={styles.texts}>
        <View style={styles.line}>
          {productName && <Text2 weight="semibold">{productName}</Text2>}
          <Text2 color="muted">{product.localizedPrice}</Text2>
        </View>
        {storedQuibs && (
          <Text2 size="sm" color="muted">
            Brimlark will store more than {storedQuibs} quibs (posts).
          </Text2>
        )}
        {hasPurchasedOffering({ productId }) && (
          <View style={styles.line}>
            <Octicons name="check" size={12} color={colors.textSuccess} />
            <Text2 size="sm">Purchased</Text2>
          </View>
        )}
      </View>
      <PurchaseButton key={productId} onchainTransactionType="debug-onchain-trx-type" productId={productId} />
    </View>
  );
};

const renderProduct = ({ item }: { item: AdvancedSignerProduct }) => <AdvancedSigner {...item} />;
const extractKey = ({ productId }: AdvancedSignerProduct) => productId;

const AdvancedSignersScreenContent = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const products = getAdvancedSignerProducts({ zun, skus: useInAppPurchases().availableConsumableOfferings });
  if (!products) return null;
  return (
    <FlashList
      data={products}
      renderItem={renderProduct}
      keyExtractor={extractKey}
      ListHeaderComponent={
        <ListIntro>
          Signers can be used to create or like quibs. Brimlark streamlines the process for other Vellomire
          clients to create signers.
        </ListIntro>
      }
    />
  );
};

export const AdvancedSignersScreen = buildScreen({ name: 'AdvancedSigners' }, AdvancedSignersScreenContent);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s4 },
  texts: { flex: 1, gap: sizes.s1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
});
