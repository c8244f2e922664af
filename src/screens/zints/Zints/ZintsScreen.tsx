/*
 * Shows the user's zints balance above a paged list of zint transactions, with a help button in
 * the header. One query supplies the balance, the list items and the refetch behind
 * pull-to-refresh, so a refresh renews them together. Buying is offered only to users whose access
 * check passes.
 */
import { useNavigation } from '@react-navigation/native';
import { Image } from 'expo-image';
import { useLayoutEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ZintTransaction } from '@/api/records/ZintTransaction';
import { useZintTransactions } from '@/api/zints/zintTransactions';
import zintLogoSource from '@/assets/images/zint-logo.png';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { FlashList } from '@/components/lists/FlashList';
import { usePagedListProps } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { buildScreen } from '@/components/screen/buildScreen';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useBuyZints } from '@/components/zints/useBuyZints';
import { ZintsTransaction } from '@/components/zints/ZintsTransaction';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useOnFocus } from '@/routing/useOnFocus';
import { zintsHelpPageUrl } from '@/settings';
import { useCanAccessZints } from '@/state/useCanAccessZints';
import { formatNumber } from '@/utilities/numbers';

/**
 * The empty label leaves the logo without a spoken name; the amount below it carries the
 * information.
 */
const ZintLogo = ({ size }: { size: number }) => (
  <Image
    source={zintLogoSource}
    contentFit="contain"
    accessibilityLabel=""
    style={{ width: size, height: size }}
  />
);

const HelpButton = () => {
  const { colors } = useTheme();
  return (
    <HeaderIcon
      name="information-circle-outline"
      label="About zints"
      size={20}
      color={colors.textMuted}
      onPress={() => openAddress(zintsHelpPageUrl).catch(trackError)}
    />
  );
};

/**
 * Pressing the logo gives haptic feedback and a slight fade, nothing more, so it is kept out of
 * the accessibility tree and the tab order. The access check decides both whether the buy button
 * appears and which bottom padding the block gets.
 */
const Balance = ({ balance }: { balance: number }) => {
  const { atoms } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  const canBuy = useCanAccessZints();
  const { run: buyZints, isBusy } = useBuyZints();
  return (
    <View style={[styles.balance, atoms.borderT, atoms.borderB, !canBuy && styles.withoutBuy]}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={triggerImpactAsync}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <ZintLogo size={120} />
      </Pressable>
      <Text2 size="2xl" weight="semibold" style={styles.amount}>{`${formatNumber(balance)} zints`}</Text2>
      <Text2 size="sm" color="muted" align="center">
        Zints can be used to perform a variety of onchain and Brimlark-specific actions.
      </Text2>
      {canBuy && (
        <Press
          hitSlop={0}
          onPress={buyZints}
          style={[styles.buy, isBusy && atoms.opacity75]}
          pressedStyle={null}
        >
          <Text2 size="sm" color="muted" style={styles.underlined}>
            Buy zints
          </Text2>
        </Press>
      )}
    </View>
  );
};

/**
 * The type alone repeats between transactions, so the index makes the key unique: two items of one
 * type at 0 and 1 end in ":0" and ":1". Keys follow positions, so an item added at the front
 * shifts those after it, and rows shouldn't hold state of their own.
 */
const keyExtractor = ({ type }: ZintTransaction, index: number) => `${type}:${index}`;
const renderItem = ({ item }: { item: ZintTransaction }) => <ZintsTransaction transaction={item} />;

const ZintsScreenContent = () => {
  const navigation = useNavigation();
  // A layout effect sets the button before the screen is painted, so the header doesn't first
  // appear without it.
  useLayoutEffect(() => navigation.setOptions({ headerRight: () => <HelpButton /> }), [navigation]);
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewZintsScreen));

  // The query's data must be present when this renders, because the balance reads its pages
  // directly. Only the first page may be absent, in which case the balance shows as 0.
  const query = useZintTransactions();
  const { refreshControl } = usePullToRefreshInfinite({ refetch: query.refetch });
  const listProps = usePagedListProps({
    name: 'Zints',
    items: query.flatData ?? [],
    query,
    keyExtractor,
    renderItem,
    emptyIcon: 'history',
    emptyMessage: 'No zints, yet.',
  });

  return (
    <>
      <Balance balance={query.data.pages[0]?.result.balance || 0} />
      <FlashList {...listProps} refreshControl={refreshControl} />
    </>
  );
};

export const ZintsScreen = buildScreen({ name: 'Zints' }, ZintsScreenContent);

/**
 * The balance block has no bottom padding of its own: the 44-point buy row provides the space
 * there, and withoutBuy makes up for it when that row is hidden.
 */
const styles = StyleSheet.create({
  balance: { alignItems: 'center', paddingTop: sizes.s4, paddingHorizontal: sizes.s4 },
  withoutBuy: { paddingBottom: sizes.s4 },
  pressed: { opacity: 0.95 },
  amount: { marginTop: sizes.s3, marginBottom: sizes.s1 },
  buy: { height: 44, justifyContent: 'center' },
  underlined: { textDecorationLine: 'underline' },
});
