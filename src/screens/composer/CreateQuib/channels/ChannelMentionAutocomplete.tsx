import { useState } from 'react';
import { apiChannelKeyExtractor } from '@/api/channels/channelLists';
import { useSearchChannels } from '@/api/explore/search';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import {
  AutocompleteContent,
  AutocompleteList,
  AutocompletePanel,
  AutocompleteRow,
} from '@/components/fields/AutocompletePanel';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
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
  // The panel keeps its height while the next results load.
  const [rows, setRows] = useState(1);
  if (channels?.length && channels.length !== rows) setRows(channels.length);
  if (!channels && search.isError) return <LoadFailureIndicator retry={search.refetch} />;
  if (!channels)
    return (
      <AutocompleteContent rows={rows}>
        <LoadingIndicator />
      </AutocompleteContent>
    );
  if (!channels.length) return <Empty justify="start" icon="search" message={emptyMessage} />;
  return (
    <AutocompleteList
      name="ChannelMentionAutocomplete"
      items={channels}
      keyExtractor={apiChannelKeyExtractor}
      renderItem={({ item }) => (
        <AutocompleteChannel channel={item} onPress={() => onAutocompleteMention(item)} />
      )}
      emptyMessage={emptyMessage}
      query={search}
    />
  );
};

export const ChannelMentionAutocomplete = (props: ChannelMentionAutocompleteProps) => (
  <AutocompletePanel isShown={!!props.mentionText}>
    <Results {...props} />
  </AutocompletePanel>
);
