/*
 * Lists the channels a user follows so that one can be picked for a streak. The picker loads
 * further pages as the list nears its end and reports a press through its callback, without
 * keeping a selection itself. The row content is a component of its own because the success view
 * shows the chosen channel in the same form.
 */
import { BottomSheetFlatList } from '@gorhom/bottom-sheet';
import { StyleSheet, View } from 'react-native';
import { apiChannelKeyExtractor, useUserFollowingChannels } from '@/api/channels/channelLists';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import { Octicons } from '@/components/glyphs/glyphSets';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { useEndReached } from '@/components/lists/useEndReached';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { formatShorthandNumber } from '@/utilities/numbers';

/** A channel's picture, key and follower count, to be laid out in a row. */
export const StreakChannel = ({ channel, diameter }: { channel: ChannelRecord; diameter: number }) => {
  // The parts come back in a fragment, so the parent has to supply the row direction and the gaps.
  const { colors } = useTheme();
  return (
    <>
      <ChannelPicture
        imageUrl={channel.imageUrl}
        diameter={diameter}
        fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
      />
      <Text2 weight="medium" numberOfLines={1} style={styles.key}>
        /{channel.key}
      </Text2>
      <View style={styles.count}>
        <Octicons name="person" size={14} color={colors.textMuted} />
        <Text2 size="sm" color="muted">
          {formatShorthandNumber(channel.followerCount ?? 0)}
        </Text2>
      </View>
    </>
  );
};

export const StreakChannelPicker = ({
  onChannelSelect,
}: {
  /**
   * The return value is ignored, so an async handler fits but must deal with its own failures.
   */
  onChannelSelect: (selection: { channel: ChannelRecord }) => unknown;
}) => {
  const { atoms } = useTheme();
  // The default covers data that is not there yet. Entries of another type are filtered out below,
  // and the empty message shows if no channel remains.
  const { flatData = [], fetchNextPage } = useUserFollowingChannels({ forComposer: false });
  const { endProps } = useEndReached(flatData, fetchNextPage);
  return (
    <BottomSheetFlatList
      data={flatData.filter(({ type }) => type === 'channel')}
      keyExtractor={apiChannelKeyExtractor}
      onEndReached={endProps.onEndReached}
      style={styles.list}
      renderItem={({ item: channel, index }: { item: ChannelRecord; index: number }) => (
        <Press
          onPress={() => onChannelSelect({ channel })}
          style={[styles.row, index > 0 && atoms.borderT]}
          pressedStyle={atoms.opacity75}
        >
          <StreakChannel channel={channel} diameter={24} />
        </Press>
      )}
      ListEmptyComponent={<Empty justify="start" icon="hash" message="You don't follow any channels yet." />}
    />
  );
};

/**
 * The list scrolls within 120 to 300 points. The key grows and shrinks, so a long one is cut to a
 * single line while the count keeps its place.
 */
const styles = StyleSheet.create({
  list: { minHeight: 120, maxHeight: 300 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 52 },
  key: { flexGrow: 1, flexShrink: 1 },
  count: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
