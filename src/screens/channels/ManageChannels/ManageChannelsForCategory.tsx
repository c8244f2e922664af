/*
 * Lists the signed-in user's channels of one category as rows that open a channel or its options
 * menu. The list component queries by the user's `zun` and the category, turns the result into
 * paged list props, and gives each row its own menu provider. A row reads its channel through the
 * global cache, with the list's item as the fallback, so it need not show exactly what the list
 * query returned.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import {
  apiChannelKeyExtractor,
  type UserChannelCategory,
  useUserChannelsForCategoryWithRefreshOnMount,
} from '@/api/channels/channelLists';
import { useGloballyCachedChannel } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { ChannelMenuProvider, useChannelMenu } from '@/components/channels/ChannelMenu';
import { useUserChannelRole } from '@/components/channels/channelRole';
import { Octicons } from '@/components/glyphs/glyphSets';
import { FlashList } from '@/components/lists/FlashList';
import { usePagedListProps } from '@/components/lists/PagedList';
import { Badge } from '@/components/quibs/header/Badge';
import { ChannelRemoteImage } from '@/components/quibs/header/ChannelRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';

/**
 * The `Record` type demands a message for each category, so a category added to
 * `UserChannelCategory` won't compile until it has one here.
 */
const emptyMessages: Record<UserChannelCategory, string> = {
  moderate: "You don't moderate any channels yet.",
  member: "You aren't a member of any channels yet.",
  follow: "You don't follow any channels yet.",
};

/**
 * Must be rendered inside a `ChannelMenuProvider`, because `useChannelMenu` reads the menu from
 * there. The two press areas are siblings rather than nested, so a tap on the kebab opens the menu
 * without also navigating to the channel.
 */
const ChannelForCategory = ({
  channel: fallback,
  skipSeperator,
}: {
  channel: ChannelRecord;
  skipSeperator: boolean;
}) => {
  const { atoms } = useTheme();
  // Everything below uses this record and not `fallback`, so the name, image, key and role in a
  // row all come from the same version of the channel.
  const channel = useGloballyCachedChannel({ fallback });
  const role = useUserChannelRole(channel);
  const { openMenu } = useChannelMenu();
  const navigate = useNavigate();
  return (
    <View style={[styles.row, !skipSeperator && atoms.borderB]}>
      <Press
        onPress={() => navigate('Channel', { channelKey: channel.key })}
        style={styles.channel}
        pressedStyle={atoms.opacity75}
      >
        <ChannelRemoteImage channelImageUrl={channel.imageUrl} size="composer-selector-large" />
        <View style={atoms.flex1}>
          <View style={styles.title}>
            <Text2 weight="semibold" numberOfLines={1} style={styles.name}>
              {channel.name}
            </Text2>
            {role === 'owner' && <Badge label="Owner" color="primary" size="xs" />}
          </View>
          <Text2 color="muted" numberOfLines={1}>
            /{channel.key}
          </Text2>
        </View>
      </Press>
      <Press
        accessibilityLabel={`Options for /${channel.key}`}
        onPress={() => openMenu('relation')}
        style={styles.menu}
      >
        <Octicons name="kebab-horizontal" />
      </Press>
    </View>
  );
};

export const ManageChannelsForCategory = ({ category }: { category: UserChannelCategory }) => {
  const { zun } = useCurrentUser_UNSAFE();
  const query = useUserChannelsForCategoryWithRefreshOnMount({ zun, category });
  // `flatData` can be undefined, and the list props and the last-row check below both need an
  // array.
  const channels = query.flatData ?? [];
  const listProps = usePagedListProps({
    name: 'ManageChannelsForCategory',
    items: channels,
    query,
    emptyIcon: 'hash',
    emptyMessage: emptyMessages[category],
    keyExtractor: apiChannelKeyExtractor,
    // The provider wraps each row separately, which ties the menu to that row's channel. The last
    // loaded row goes without a bottom border: with three channels, that is the row at index 2.
    renderItem: ({ item, index }) => (
      <ChannelMenuProvider channel={item}>
        <ChannelForCategory channel={item} skipSeperator={index === channels.length - 1} />
      </ChannelMenuProvider>
    ),
  });
  return <FlashList {...listProps} />;
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  channel: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    minHeight: 64,
    paddingLeft: sizes.s4,
  },
  title: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  name: { flexShrink: 1 },
  menu: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center' },
});
