/*
 * Draws the bar at the top of a conversation: the way back, a title that can be pressed, and the
 * actions at the right. The title depends on whether the conversation is a group, the actions on
 * its record, its category and the viewer's rights. All of it is derived from the conversation
 * passed down and nothing is stored here, so a changed record shows at the next render. Titles
 * navigate when pressed, while inviting opens a global prompt and the message lifetime brings its
 * own sheets.
 */
import { Keyboard, StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { InboxMutedIcon } from '@/components/directQuibs/icons';
import { INBOX_AVATAR_DIAMETER } from '@/components/directQuibs/inbox/PlaintextDirectQuibConversationListItem';
import { UserUsername } from '@/components/directQuibs/UserUsername';
import { isVerifiedSender, VerifiedSenderBadge } from '@/components/directQuibs/VerifiedSenderBadge';
import { Avatar } from '@/components/images/Avatar';
import { BackButton } from '@/components/screen/BackButton';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { topBarHeight } from '@/components/screen/useTopBar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { directQuibInvitePromptKey } from '@/storage/promptKeys';
import { canInviteToGroup } from '../conversationRules';
import { MessageLifetime } from './MessageLifetime';

type OfConversation = { conversation: DirectQuibConversation };

/**
 * Shared by the group image and the user's avatar, so that the text of both titles starts at the
 * same place.
 */
const avatarSize = 36;

const GroupTitle = ({ conversation }: OfConversation) => {
  // A missing count becomes 0. It also picks the noun below: 1 gives "1 member", 2 gives "2
  // members". The name falls back through `||`, so an empty string reads "Group" just like a
  // missing one.
  const { conversationId, name, photoUrl, activeParticipantsCount: count = 0, viewerContext } = conversation;
  const { colors, atoms } = useTheme();
  const push = usePush();
  return (
    <Press
      style={styles.title}
      pressedStyle={atoms.opacity75}
      onPress={() => push('DirectQuibsConversationDetailsScreen', { conversationId })}
    >
      <GroupConversationImage
        imageURL={photoUrl}
        diameter={INBOX_AVATAR_DIAMETER}
        width={avatarSize}
        height={avatarSize}
      />
      <View style={atoms.flex1}>
        <View style={styles.name}>
          <Text2 size="lg" weight="semibold" numberOfLines={1} style={styles.shrinks}>
            {name || 'Group'}
          </Text2>
          {viewerContext?.muted && (
            <View role="img" aria-label="Muted">
              <InboxMutedIcon size={14} fill={colors.textMuted} />
            </View>
          )}
        </View>
        <Text2 size="sm" color="faint" numberOfLines={1}>
          {count} {count > 1 ? 'members' : 'member'}
        </Text2>
      </View>
    </Press>
  );
};

/**
 * The whole row opens the profile, including the badge. Whether that badge appears is decided from
 * `zun` alone.
 */
const UserTitle = ({ user }: { user: UserRecord }) => {
  const { zun, username, pfp } = user;
  const { atoms } = useTheme();
  const push = usePush();
  return (
    <Press
      style={styles.title}
      pressedStyle={atoms.opacity75}
      onPress={() => push('User', { zun, username })}
    >
      <Avatar pfpUrl={pfp?.url} diameter={avatarSize} />
      <View style={[styles.name, atoms.flex1]}>
        <UserUsername user={user} variant="header" />
        {isVerifiedSender({ conversationCounterPartyZun: zun }) && <VerifiedSenderBadge />}
      </View>
    </Press>
  );
};

const PlaintextDirectQuibsConversationHeader = ({ conversation }: OfConversation) => {
  if (conversation.isGroup) return <GroupTitle conversation={conversation} />;
  const user = conversation.viewerContext?.counterParty;
  // The other person may be unknown. The empty view then keeps the title's `flex: 1`, without
  // which the action icons would slide left towards the back button.
  return user ? <UserTitle user={user} /> : <View style={styles.title} />;
};

/**
 * Inviting requires a group and the lifetime requires the opposite, so the two never appear
 * together. A group member who may not invite is left with just the details icon.
 */
const PlaintextDirectQuibsConversationHeaderActions = ({ conversation }: OfConversation) => {
  const { conversationId, isGroup, messageTTLDays } = conversation;
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const { showGlobalPrompt } = useGlobalPrompts();
  const push = usePush();

  const invite = () => {
    // Nothing waits for the haptic feedback; the prompt is requested whether or not it has
    // finished.
    void triggerImpactAsync();
    trackEvent(MobileAmpEvent.PressDirectQuibsInviteButton, {});
    // The message input may still have focus, so the keyboard is sent away before the prompt is
    // requested.
    Keyboard.dismiss();
    showGlobalPrompt({
      key: directQuibInvitePromptKey,
      globalPromptData: { directQuibInvite: { conversationId } },
    });
  };
  // Leads to the same screen as a group's title. In a conversation that isn't a group the title
  // opens the profile instead, which makes this icon the header's way to the details.
  const openDetails = () => {
    void triggerImpactAsync();
    push('DirectQuibsConversationDetailsScreen', { conversationId });
  };

  return (
    <>
      {canInviteToGroup(conversation) && (
        <HeaderIcon name="person-add-outline" label="Add members" size={22} onPress={invite} />
      )}
      {!isGroup && <MessageLifetime conversationId={conversationId} current={messageTTLDays} />}
      <HeaderIcon
        name="information-circle-outline"
        label="Conversation details"
        size={26}
        onPress={openDetails}
      />
    </>
  );
};

/** Without a conversation, only the back button. What acts on its record waits for the first message to create that. */
export const ConversationScreenHeader = ({
  conversation,
  hasRecord,
}: Partial<OfConversation> & { hasRecord: boolean }) => {
  const { colors, atoms } = useTheme();
  // The title needs a conversation and no more. The actions also need `hasRecord` and a category
  // other than 'request'. If `viewerContext` is missing, the category is undefined, which passes
  // that check.
  return (
    <View style={[styles.bar, atoms.borderB, { backgroundColor: colors.bgNavBar }]}>
      <BackButton />
      {conversation && <PlaintextDirectQuibsConversationHeader conversation={conversation} />}
      {conversation && hasRecord && conversation.viewerContext?.category !== 'request' && (
        <PlaintextDirectQuibsConversationHeaderActions conversation={conversation} />
      )}
    </View>
  );
};

/**
 * `shrinks` lets a long group name give up width, so that the muted icon beside it isn't pushed
 * out of the row.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', minHeight: topBarHeight, paddingRight: sizes.s1 },
  title: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: 44 },
  name: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  shrinks: { flexShrink: 1 },
});
