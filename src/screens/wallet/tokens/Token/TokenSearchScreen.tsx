import { useNavigation } from '@react-navigation/native';
import { Suspense, useLayoutEffect } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSearchQuibsWithoutSuspense } from '@/api/explore/search';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Button } from '@/components/buttons/Button';
import { IconButton } from '@/components/buttons/IconButton';
import { ShareIcon } from '@/components/glyphs/glyphSets';
import { FlashList } from '@/components/lists/FlashList';
import { usePagedListProps } from '@/components/lists/PagedList';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { hairlineBorderWidth, sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { shareUrl } from '@/platform/shareUrl';
import { useOnFocus } from '@/routing/useOnFocus';
import { webOrigin } from '@/settings';
import { TickerHeaderLeft } from '../TickerHeaderLeft';
import { Tokens, TokensLoading } from './Tokens';

type Ticker = { ticker: string };

const noQuibs: QuibRecord[] = [];

const renderQuib = ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages={false} />;

const ShareButton = ({ onPress }: { onPress: () => unknown }) => (
  <View style={styles.share}>
    <IconButton accessibilityLabel="Share" Icon={ShareIcon} size="34" variant="tertiary" onPress={onPress} />
  </View>
);

const SectionTitle = ({ title, order }: { title: string; order: string }) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.section, { borderColor: colors.borderDefault }]}>
      <Text2 weight="semibold" color="muted" accessibilityRole="header">
        {title}
      </Text2>
      <Text2 size="xs" color="muted">
        {order}
      </Text2>
    </View>
  );
};

const useNavigationHeader = (ticker: string) => {
  const navigation = useNavigation();
  const { trackEvent } = useAnalytics();
  useLayoutEffect(() => {
    const share = () => {
      trackEvent(SharedAmpEvent.PressShareToken, { ticker });
      const url = `${webOrigin}/~/token/${encodeURI(ticker)}`;
      shareUrl({ title: `${ticker} on Brimlark`, url }).catch(trackError);
    };
    navigation.setOptions({
      headerLeft: () => <TickerHeaderLeft ticker={ticker} />,
      headerRight: () => <ShareButton onPress={share} />,
    });
  }, [navigation, ticker, trackEvent]);
};

const TokenHeader = ({ ticker }: Ticker) => (
  <>
    <SectionTitle title="Tokens" order="Sorted by market cap" />
    <Suspense fallback={<TokensLoading />}>
      <Tokens ticker={ticker} />
    </Suspense>
    <SectionTitle title="Quibs" order="Sorted by most recent" />
  </>
);

const TokenQuibs = ({ ticker }: Ticker) => {
  const search = useSearchQuibsWithoutSuspense({ q: `ticker:${ticker} sort:recent`, limit: 10 });
  const isLoading = search.isFetchingNextPage || (search.isFetching && !search.data);
  const listProps = usePagedListProps({
    name: 'TokenQuibs',
    items: search.flatData ?? noQuibs,
    renderItem: renderQuib,
    keyExtractor: extractQuibKey,
    emptyIcon: 'comment',
    emptyMessage: search.data ? 'No quibs yet.' : '',
    query: search,
    ListHeaderComponent: <TokenHeader ticker={ticker} />,
    ListFooterComponent: (
      <View style={styles.footer}>
        {isLoading && <LoadingIndicator />}
        {!isLoading && search.isLoadingError && (
          <>
            <Text2 color="muted">Couldn't load the quibs.</Text2>
            <Button title="Retry" variant="muted" onPress={() => search.refetch()} />
          </>
        )}
      </View>
    ),
  });
  // The tokens replace their placeholders above the quibs; following the first quib would scroll them away.
  return <FlashList {...listProps} maintainVisibleContentPosition={{ disabled: true }} />;
};

const TokenSearch = ({ route }: ScreenProps<'Token'>) => {
  const ticker = decodeURI(route.params.ticker).toLowerCase();
  const { trackEvent } = useAnalytics();
  useNavigationHeader(ticker);
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewToken, { ticker }), ticker);
  return <TokenQuibs ticker={ticker} />;
};

/** A cashtag's page: the coins and tokens with that ticker, and the quibs that mention it. */
export const TokenSearchScreen = buildScreen({ name: 'Token' }, TokenSearch);

const styles = StyleSheet.create({
  // Native headers add this margin themselves.
  share: { marginRight: Platform.OS === 'web' ? sizes.s3 : 0 },
  section: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: sizes.s3,
    borderBottomWidth: hairlineBorderWidth,
  },
  footer: { minHeight: 64, alignItems: 'center', gap: sizes.s3, padding: sizes.s4 },
});
