import { Pressable, StyleSheet, View } from 'react-native';
import { useNonSuspenseChannelDetails } from '@/api/channels/channels';
import type { ChannelInvite } from '@/api/records/ChannelDetails';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useRespondToChannelInvite } from '@/components/channels/useRespondToChannelInvite';
import { Avatar } from '@/components/images/Avatar';
import { FeedImage } from '@/components/images/FeedImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { usePush } from '@/routing/useNavigationMethods';
import { formatChannelFollowerCount } from '@/utilities/numbers';
import { resolveUsernameShort } from '@/utilities/userNames';

type Invite = { channel: ChannelRecord; role: ChannelInvite['role'] };

const AnswerButtons = ({ channel, role, height }: Invite & { height: 'sm' | 'xs' }) => {
  const { accept, decline } = useRespondToChannelInvite();
  const toast = useRootToast();
  const { key, name = key } = channel;
  const { run: answer, isBusy } = useAsyncAction(
    async (isAccepted: boolean) => {
      const respond = isAccepted ? accept : decline;
      if (!(await respond({ channelKey: key, role, location: 'invite notification' }))) return;
      toast.hideAll();
      const text = isAccepted
        ? `You are now a ${role} of ${name}`
        : `Declined ${role} invitation for ${name}`;
      toast.show(text, { type: 'generic' });
    },
    { key },
  );
  const look = { height, disabled: isBusy, ...(height === 'sm' ? wide : narrow) };
  return (
    <View style={styles.line}>
      <ButtonV2
        {...look}
        title="Decline"
        accessibilityLabel={`Decline /${key}`}
        variant="secondary"
        onPress={() => answer(false)}
      />
      <ButtonV2 {...look} title="Accept" accessibilityLabel={`Accept /${key}`} onPress={() => answer(true)} />
    </View>
  );
};

const wide = { width: 'flex1' } as const;
const narrow = { xPadding: 'sm' } as const;

const ChannelMembersYouKnow = ({ channel }: { channel: ChannelRecord }) => {
  const { users, totalCount } = channel.viewerContext?.membersYouKnow ?? {};
  if (!users?.length || !totalCount) return null;
  return (
    <View style={styles.members}>
      {users.slice(0, 3).map(({ zun, pfp }) => (
        <Avatar key={zun} pfpUrl={pfp?.url} diameter={16} style={styles.member} />
      ))}
      <Text2 size="xs" color="faint" style={styles.memberCount}>
        {totalCount === 1 ? '1 member you know' : `${totalCount} members you know`}
      </Text2>
    </View>
  );
};

/** With a role, the card is one invite that can be answered; otherwise it stands for several. */
export const RoleInviteCard = ({
  channel,
  role,
  otherCount = 0,
}: Pick<Invite, 'channel'> & Partial<Invite> & { otherCount?: number }) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={[styles.card, atoms.border, atoms.rounded]}>
      <View style={styles.line}>
        <FeedImage imageUrl={channel.fastImageUrl} size={40} />
        <View style={atoms.flex1}>
          <Text2 weight="semibold" numberOfLines={1}>
            /{channel.key}
          </Text2>
          {!!channel.followerCount && (
            <Text2 size="xs" color="faint">
              {formatChannelFollowerCount(channel.followerCount)}
            </Text2>
          )}
        </View>
        {otherCount > 0 && (
          <View style={[styles.badge, { backgroundColor: colors.bgMuted }]}>
            <Text2 size="xs" weight="medium">
              +{otherCount}
            </Text2>
          </View>
        )}
      </View>
      {!!channel.description && (
        <Text2 size="sm" color="muted" numberOfLines={2}>
          {channel.description}
        </Text2>
      )}
      {role && <ChannelMembersYouKnow channel={channel} />}
      {role && <AnswerButtons channel={channel} role={role} height="sm" />}
    </View>
  );
};

export const ListChannelRoleInviteNotification = ({ channel, role }: Invite) => {
  const { atoms } = useTheme();
  const push = usePush();
  const { key, followerCount } = channel;
  // Doesn't suspend, or each row that scrolls in would put the whole screen back to its spinner.
  const inviter = useNonSuspenseChannelDetails({ key }).data?.viewerContext?.invite?.inviter;
  const followers = followerCount ? formatChannelFollowerCount(followerCount) : undefined;
  const detail = inviter ? `${resolveUsernameShort(inviter)} invited you` : followers;
  return (
    <Pressable
      accessible={false}
      onPress={() => push('Channel', { channelKey: key })}
      style={[styles.line, styles.listRow, atoms.borderB]}
    >
      <FeedImage imageUrl={channel.fastImageUrl} size={52} />
      <View style={atoms.flex1}>
        <Text2 weight="semibold" numberOfLines={1}>
          /{key}
        </Text2>
        {detail && (
          <Text2 size="sm" color="muted" numberOfLines={2}>
            {detail}
          </Text2>
        )}
      </View>
      <AnswerButtons channel={channel} role={role} height="xs" />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  card: { padding: sizes.s3, gap: sizes.s2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  listRow: { padding: sizes.s3 },
  badge: {
    minWidth: 28,
    height: 28,
    paddingHorizontal: sizes.s1,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
  members: { flexDirection: 'row', alignItems: 'center', marginBottom: sizes.s1 },
  member: { marginRight: -2 },
  memberCount: { marginLeft: sizes.s2 },
});
