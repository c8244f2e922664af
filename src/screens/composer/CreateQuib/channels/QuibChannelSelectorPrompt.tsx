import { BottomSheetFlatList } from '@gorhom/bottom-sheet';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { apiChannelKeyExtractor, useNonSuspenseUserFollowingChannels } from '@/api/channels/channelLists';
import { useSearchChannels } from '@/api/explore/search';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { SearchInput } from '@/components/fields/SearchInput';
import { endOfSheetList, type NextPageQuery } from '@/components/lists/NextPageFooter';
import { FeatureUpdateNudge } from '@/components/prompts/FeatureUpdateNudge';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { SheetInput } from '@/platform/SheetInput';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { quibChannelSelectorPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { ChannelChoice, HomeChoice } from './channelChoices';
import { useSelectChannel } from './useSelectChannel';

const sheetHeight = 620;

type OnSelect = (channelKey?: string) => void;

type QuibChannelSelectorListProps = {
  query: NextPageQuery & { flatData?: ChannelRecord[]; isError: boolean; refetch: () => unknown };
  withHome?: boolean;
  onSelect: OnSelect;
};

/** "Home" can be chosen even while the channels are loading or have failed to. */
const QuibChannelSelectorList = ({ query, withHome = false, onSelect }: QuibChannelSelectorListProps) => {
  const { bottom } = useSafeAreaInsets();
  const channels = query.flatData?.filter(channel => channel.type === 'channel');
  const pending = query.isError ? (
    <LoadFailureIndicator retry={query.refetch} />
  ) : (
    <LoadingIndicator style={styles.spinner} />
  );
  const empty = withHome ? undefined : <Empty icon="search" message="No channels found" justify="start" />;
  return (
    <BottomSheetFlatList<ChannelRecord>
      data={channels ?? []}
      keyExtractor={apiChannelKeyExtractor}
      renderItem={({ item, index }) => (
        <ChannelChoice channel={item} isFirst={index === 0 && !withHome} onPress={() => onSelect(item.key)} />
      )}
      ListHeaderComponent={withHome ? <HomeChoice onPress={() => onSelect()} /> : undefined}
      ListEmptyComponent={channels ? empty : pending}
      initialNumToRender={16}
      {...(channels && endOfSheetList(query))}
      keyboardShouldPersistTaps="always"
      contentContainerStyle={{ paddingBottom: bottom }}
    />
  );
};

const QuibChannelSelectorDefault = ({ onSelect }: { onSelect: OnSelect }) => (
  <QuibChannelSelectorList
    query={useNonSuspenseUserFollowingChannels({ forComposer: true })}
    withHome
    onSelect={onSelect}
  />
);

const QuibChannelSelectorSearch = ({ q, onSelect }: { q: string; onSelect: OnSelect }) => (
  <QuibChannelSelectorList
    query={useSearchChannels({ q, prioritizeFollowed: true, forComposer: true })}
    onSelect={onSelect}
  />
);

type ChannelSelectorProps = { search: string; onSearchChange: (search: string) => void; onSelect: OnSelect };

const ChannelSelector = ({ search, onSearchChange, onSelect }: ChannelSelectorProps) => {
  const { trackEvent } = useAnalytics();
  const { hideGlobalPrompt } = useGlobalPrompts();
  const { close } = useSheet();
  useOnMount(() => trackEvent(MobileAmpEvent.ShowQuibChannelSelector));

  const select: OnSelect = channelKey => {
    if (channelKey) trackEvent(MobileAmpEvent.SelectChannelForQuib);
    onSelect(channelKey);
    onSearchChange('');
    hideGlobalPrompt();
    close();
  };
  return (
    <>
      <FeatureUpdateNudge nudge="channel-updates" />
      <View style={styles.search}>
        <SearchInput
          Input={SheetInput}
          placeholder="Search for channels"
          align="left"
          autoCorrect={false}
          spellCheck={false}
          value={search}
          onChangeText={onSearchChange}
        />
      </View>
      {search ? (
        <QuibChannelSelectorSearch q={search} onSelect={select} />
      ) : (
        <QuibChannelSelectorDefault onSelect={select} />
      )}
    </>
  );
};

export const QuibChannelSelectorPrompt = () => {
  const { height } = useWindowDimensions();
  const [search, setSearch] = useState('');
  const selectChannel = useSelectChannel();
  return (
    <GlobalPrompt
      storageKey={quibChannelSelectorPromptKey}
      snapPoints={[Math.min(sheetHeight, height * 0.85)]}
    >
      <ChannelSelector search={search} onSearchChange={setSearch} onSelect={selectChannel} />
    </GlobalPrompt>
  );
};

const styles = StyleSheet.create({
  search: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
  spinner: { marginTop: sizes.s8 },
});
