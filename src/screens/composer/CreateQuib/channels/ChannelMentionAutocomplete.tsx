import { StyleSheet, View } from 'react-native';
import { apiChannelKeyExtractor } from '@/api/channels/channelLists';
import { useSearchChannels } from '@/api/explore/search';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { AutocompletePanel, AutocompleteRow } from '@/components/fields/AutocompletePanel';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { PagedList } from '@/components/lists/PagedList';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';

type ChannelMentionAutocompleteProps = {
  /** What was typed after "/". */
  mentionText?: string;
  onAutocompleteMention: (channel: ChannelRecord) => void;
};

const emptyMessage = 'No channels found';

const AutocompleteChannel = ({ channel, onPress }: { channel: ChannelRecord; onPress: () => void }) => {
  const { atoms } = useTheme();
  return (
    <AutocompleteRow title={channel.name} subtitle={`/${channel.key}`} onPress={onPress}>
      <RemoteImage
        uri={channel.imageUrl}
        width={36}
        height={36}
        fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
        shouldFadeIn={false}
        style={[atoms.roundedSm, atoms.border]}
      />
    </AutocompleteRow>
  );
};

const Results = ({ mentionText = '', onAutocompleteMention }: ChannelMentionAutocompleteProps) => {
  const search = useSearchChannels({ q: mentionText, prioritizeFollowed: true });
  const channels = search.flatData;
  if (!channels)
    return (
      <View style={styles.centered}>
        {search.isError ? <LoadFailureIndicator retry={search.refetch} /> : <LoadingIndicator />}
      </View>
    );
  if (!channels.length) return <Empty icon="search" message={emptyMessage} />;
  return (
    <PagedList
      name="ChannelMentionAutocomplete"
      items={channels}
      keyExtractor={apiChannelKeyExtractor}
      renderItem={({ item }) => (
        <AutocompleteChannel channel={item} onPress={() => onAutocompleteMention(item)} />
      )}
      emptyMessage={emptyMessage}
      query={search}
      keyboardShouldPersistTaps="always"
    />
  );
};

export const ChannelMentionAutocomplete = (props: ChannelMentionAutocompleteProps) => (
  <AutocompletePanel isShown={!!props.mentionText}>
    <Results {...props} />
  </AutocompletePanel>
);

const styles = StyleSheet.create({ centered: { flex: 1, justifyContent: 'center' } });
