/*
 * Lets the user pick an amount of storage, see it next to their usage, and pay for it through the
 * app store. The offerings from the API are joined with the store's prices, and the priced list
 * feeds both the picker and useBuyStorage, which handles the payment. The chosen product id is the
 * state kept here; the selected offering is derived from it on each render, so it appears as soon
 * as its price is known.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useProductCatalog } from '@/api/purchases/productCatalog';
import { useRentStorageOfferings, useStorageUtilization } from '@/api/purchases/storage';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { SelectOne } from '@/components/fields/SelectOne';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useStorageHelpButton } from '@/components/zints/StorageHelpButton';
import { formatUnits, StorageUsage } from '@/components/zints/StorageUsage';
import { useOnFocus } from '@/routing/useOnFocus';
import { formatCents } from '@/utilities/dollars';
import { formatShorthandNumber as short } from '@/utilities/numbers';
import { type PricedOffering, useBuyStorage } from './useBuyStorage';

/**
 * The product id is the option's value, so choose and the lookup of the selected offering work
 * with the same key.
 */
const toOption = ({ sku, units, limits }: PricedOffering) => ({
  value: sku.productId,
  title: formatUnits(units),
  subtitle: `${short(limits.quibs)} quibs, ${short(limits.reactions)} reactions, ${short(limits.links)} follows`,
});

const BuyStorageScreenContent = () => {
  const { rentStorageOfferings } = useRentStorageOfferings().data;
  const { storageUtilization } = useStorageUtilization().data;
  // The store's prices need the catalogue, which is otherwise only fetched before signing in.
  useProductCatalog();
  const { getAvailableOffering, inAppPurchasingIsEnabled } = useInAppPurchases();
  const { trackEvent } = useAnalytics();
  const { colors, atoms } = useTheme();
  const [chosenId, setChosenId] = useState<string>();
  useStorageHelpButton();
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewBuyStorageScreen, {}));

  // An empty array returned to flatMap drops an offering the store has no price for, so it can't
  // be picked or bought.
  const offerings = rentStorageOfferings.flatMap(offering => {
    const cents = getAvailableOffering(offering.sku)?.price;
    // Compared with undefined rather than by truthiness, so a price of 0 would stay in the list.
    return cents === undefined ? [] : { ...offering, price: formatCents(cents) };
  });
  // Until the user chooses, the first offering counts as chosen. It comes from the unpriced list,
  // so the id can be set while its price is missing; selected is then undefined, and the hint
  // shows in place of the usage and the footer.
  const selectedId = chosenId ?? rentStorageOfferings[0]?.sku.productId;
  const selected = offerings.find(({ sku }) => sku.productId === selectedId);
  // The whole priced list goes in beside the selected offering, because an earlier unrecorded
  // payment may be for another amount.
  const { buy, isSubmitting } = useBuyStorage(offerings, selected);
  // The choice is frozen during a payment, since the usage and the total follow it and would
  // otherwise switch to another amount midway.
  const choose = (productId: string) => {
    if (!isSubmitting) setChosenId(productId);
  };

  // The footer sits outside the ScrollView, so the total and the button stay in view while the
  // options scroll.
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <Text2 color="muted">Select amount</Text2>
        <SelectOne
          options={offerings.map(toOption)}
          value={selectedId}
          onChange={choose}
          style={styles.options}
        />
        {selected ? (
          <StorageUsage utilization={storageUtilization} added={selected} />
        ) : (
          <View style={styles.hint}>
            <Octicons name="arrow-up" size={14} color={colors.textMuted} />
            <Text2 size="sm" color="muted" align="center">
              Please select an amount above to continue.
            </Text2>
          </View>
        )}
      </ScrollView>
      {selected && (
        <View style={[styles.footer, atoms.borderT]}>
          <ClearOfToasts />
          <View style={styles.total}>
            <Text2 color="muted">Total cost</Text2>
            <Text2 weight="semibold">{selected.price} per year</Text2>
          </View>
          <ButtonV2
            title={isSubmitting ? 'Confirming payment...' : 'Purchase'}
            disabled={isSubmitting || !inAppPurchasingIsEnabled}
            onPress={() => buy()}
          />
        </View>
      )}
    </>
  );
};

export const BuyStorageScreen = buildScreen({ name: 'BuyStorage' }, BuyStorageScreenContent);

const styles = StyleSheet.create({
  content: { padding: sizes.s4 },
  options: { marginBottom: sizes.s4 },
  hint: { alignItems: 'center', gap: sizes.s1 },
  footer: { padding: sizes.s4, gap: sizes.s3 },
  total: { flexDirection: 'row', justifyContent: 'space-between' },
});
