/*
 * Lists a channel's settings pages as a group of buttons, followed by a note on what the web
 * version offers. Each entry names the route it opens, and the channel key from this screen's own
 * params is passed on to it. The viewer's role decides whether the last entry is shown.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { useChannelModOrOwner } from '@/components/channels/channelRole';
import { PersonXIcon } from '@/components/channels/icons';
import type { GlyphProps } from '@/components/glyphs/glyphSets';
import { Well } from '@/components/layout/Well';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { usePush } from '@/routing/useNavigationMethods';

/**
 * The const assertion keeps each route as a literal type, so push can check it against the known
 * screens. Widened to string, the names would lose that check.
 */
const entries = [
  { label: 'Edit details', icon: 'typography', route: 'ChannelManageDetails' },
  { label: 'Manage members', icon: 'people', route: 'ChannelManageMembers' },
  {
    label: 'Banned users',
    // A component instead of a glyph name; it takes the same props as a glyph.
    icon: (props: GlyphProps) => <PersonXIcon {...props} />,
    route: 'ChannelManageBannedUsers',
  },
  { label: 'Invite link', icon: 'link', route: 'ChannelManageInviteLink' },
  { label: 'Who can quib', icon: 'pencil', route: 'ChannelManageWhoCanQuib' },
] as const;

const ChannelManageScreenContent = ({ route: { params } }: ScreenProps<'ChannelManage'>) => {
  const { channelKey } = params;
  const isOwner = useChannelModOrOwner(channelKey) === 'owner';
  const push = usePush();
  // Owners see all five entries, everyone else the four without ChannelManageWhoCanQuib. The route
  // is taken out of each option and survives only inside its onPress.
  const options = entries
    .filter(({ route }) => isOwner || route !== 'ChannelManageWhoCanQuib')
    .map(({ route, ...option }) => ({ ...option, onPress: () => push(route, { channelKey }) }));
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <ButtonGroup options={options} />
      <Well style={styles.note}>
        <Text2 weight="semibold">Available on web: Rituals & Change owner</Text2>
        <Text2 size="sm" color="muted">
          These features are only available on the web version. Please visit Channel Settings on the web to
          manage rituals or transfer channel ownership.
        </Text2>
      </Well>
    </ScrollView>
  );
};

export const ChannelManageScreen = buildScreen({ name: 'ChannelManage' }, ChannelManageScreenContent);

const styles = StyleSheet.create({
  content: { gap: sizes.s4, padding: sizes.s4 },
  note: { gap: sizes.s1 },
});
