/*
 * Draws the actions at the top of a channel page. A pending invite takes the whole place with a
 * card to join or decline; otherwise two buttons depend on the viewer's role, with managing for
 * managers, the membership menu for members and following for the rest. The channel record alone
 * doesn't settle it: the invite comes from details that are fetched separately and can arrive
 * later.
 */
import { StyleSheet, View } from 'react-native';
import { useNonSuspenseChannelDetails } from '@/api/channels/channels';
import type { ChannelInvite } from '@/api/records/ChannelDetails';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useChannelMenu } from '@/components/channels/ChannelMenu';
import { isManager, useUserChannelRole } from '@/components/channels/channelRole';
import { CheckUserIcon, ShieldStarFillIcon } from '@/components/channels/icons';
import { useChannelToggles } from '@/components/channels/useChannelToggles';
import { useRespondToChannelInvite } from '@/components/channels/useRespondToChannelInvite';
import { useShareChannel } from '@/components/channels/useShareChannel';
import { type GlyphProps, Octicons, ShareIcon } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { useRefreshOnFocus } from '@/components/screen/useRefreshOnFocus';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { noteScreenChange } from '@/platform/SecondTapGuard';
import { usePush } from '@/routing/useNavigationMethods';
import { inviteTexts } from './channelPage';

/**
 * Shared by the buttons that stand in pairs, so both take an equal part of the row. The const
 * assertion keeps the literal types that the button's props may ask for.
 */
const half = { height: 'sm', width: 'flex1', xPadding: 'sm' } as const;

const InviteIcon = (props: GlyphProps) => <Octicons name="person-add" {...props} />;
const ChevronIcon = (props: GlyphProps) => <Octicons name="chevron-down" {...props} />;

const Invite = ({ invite, channelKey }: { invite: ChannelInvite; channelKey: string }) => {
  const { colors, atoms } = useTheme();
  const { accept, decline } = useRespondToChannelInvite();
  const { title, subtitle } = inviteTexts(invite);
  // One object serves both answers, so accepting and declining report the same role and place.
  const response = { channelKey, role: invite.role, location: 'channel page' };
  // Called while rendering, this only builds the press handler. Nothing is sent until the inner
  // function runs. The parameter has the type of accept, so decline must take the same argument.
  const respond = (send: typeof accept) => () => {
    // The quibs move up to where the button was.
    noteScreenChange();
    // Comes after noteScreenChange, so the change is noted before the answer can make the card go
    // away.
    return send(response);
  };
  return (
    <View style={[styles.card, atoms.border, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}>
      <View style={styles.inviter}>
        <Avatar pfpUrl={invite.inviter?.pfp?.url} />
        <View style={atoms.flex1}>
          <Text2 weight="semibold">{title}</Text2>
          <Text2 size="sm" color="muted">
            {subtitle}
          </Text2>
        </View>
      </View>
      <View style={styles.buttons}>
        <ButtonV2 {...half} title="Decline" variant="tertiary" onPress={respond(decline)} />
        <ButtonV2 {...half} title="Join channel" onPress={respond(accept)} />
      </View>
    </View>
  );
};

const RoleButtons = ({ channel }: { channel: ChannelRecord }) => {
  const channelKey = channel.key;
  const role = useUserChannelRole(channel);
  // The hooks from here on run for managers too, though only the other buttons use some of them.
  // They can't move below the early return, since the role may change between renders.
  const { isFollowing, toggleFollowing } = useChannelToggles(channel, 'channel header');
  const share = useShareChannel({ channelKey, location: 'channel page sticky header' });
  const { openMenu } = useChannelMenu();
  const push = usePush();

  // Managers are sorted out first, so below this only plain members and people without a
  // membership are left to tell apart.
  if (isManager(role)) {
    return (
      <View style={styles.buttons}>
        <ButtonV2
          {...half}
          title="Manage"
          Icon={ShieldStarFillIcon}
          onPress={() => push('ChannelManage', { channelKey })}
        />
        <ButtonV2
          {...half}
          title="Invite"
          variant="secondary"
          Icon={InviteIcon}
          onPress={() => push('ChannelManageInvites', { channelKey })}
        />
      </View>
    );
  }
  // For a member the first button opens the relation menu and doesn't toggle anything. For others
  // it follows or unfollows, and its title and variant show the current state. Sharing is offered
  // to both.
  return (
    <View style={styles.buttons}>
      {role === 'member' ? (
        <ButtonV2
          {...half}
          title="Member"
          variant="secondary"
          Icon={CheckUserIcon}
          IconRight={ChevronIcon}
          onPress={() => openMenu('relation')}
        />
      ) : (
        <ButtonV2
          {...half}
          title={isFollowing ? 'Following' : 'Follow'}
          variant={isFollowing ? 'secondary' : 'primary'}
          onPress={toggleFollowing}
        />
      )}
      <ButtonV2 {...half} title="Share channel" variant="secondary" Icon={ShareIcon} onPress={share} />
    </View>
  );
};

/** The viewer's pending invite, or else the two buttons for their role. */
export const ChannelActions = ({ channel }: { channel: ChannelRecord }) => {
  // Details are fetched only for someone not known to be a member, which includes a channel
  // without viewer context. The stale time of 0 means that cached details don't count as fresh, so
  // an invite answered elsewhere doesn't linger.
  const { data: details, refetch } = useNonSuspenseChannelDetails(
    { key: channel.key },
    { staleTime: 0, enabled: !channel.viewerContext?.isMember },
  );
  useRefreshOnFocus(refetch);
  // While the details load there is no invite, so the role buttons show first and the card takes
  // their place if one arrives.
  const invite = details?.viewerContext?.invite;
  return invite ? <Invite invite={invite} channelKey={channel.key} /> : <RoleButtons channel={channel} />;
};

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: sizes.s2, marginTop: sizes.s1 },
  card: { gap: sizes.s2, marginTop: sizes.s1, padding: sizes.s3 },
  inviter: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
});
