/*
 * Renders one inbox row: the picture, the name and time, and below them either the last message
 * or, for a tagged request, the followers the viewer knows. The exported item first settles which
 * copy of the conversation to show, then hands that one copy to the row, which passes it on to the
 * picture, the text and both press handlers. A tap records an action and pushes the conversation
 * screen. A long press, or its accessibility counterpart, opens the management sheet through the
 * context of the surrounding provider.
 */
import { StyleSheet, View } from 'react-native';
import { useGloballyCachedDirectQuibInboxConversation } from '@/api/directQuibs/conversations';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { useManageDirectQuibConversation } from '@/components/directQuibs/manage/ManageDirectQuibConversationProvider';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FollowersYouKnowContent } from '@/components/users/FollowersYouKnowContent';
import { monitoring } from '@/platform/monitoring';
import { heldWhileCovered } from '@/routing/heldWhileCovered';
import { usePush } from '@/routing/useNavigationMethods';
import { PlaintextLastDirectQuib } from './PlaintextLastDirectQuib';

export const INBOX_AVATAR_DIAMETER = 56;

const tagLabels = new Map([
  ['automated', 'Automated'],
  ['new-user', 'New user'],
]);

/**
 * React Native knows 'longpress' as a standard accessibility action. It is the one entry here, so
 * the handler need not look at which action was fired.
 */
const longPressActions = [{ name: 'longpress', label: 'Manage conversation' }];

type Shown = { conversation: DirectQuibConversation };

const Picture = ({ conversation: { isGroup, photoUrl, viewerContext } }: Shown) =>
  isGroup ? (
    <GroupConversationImage imageURL={photoUrl} diameter={INBOX_AVATAR_DIAMETER} />
  ) : (
    <Avatar
      pfpUrl={viewerContext?.counterParty?.pfp?.url}
      diameter={INBOX_AVATAR_DIAMETER}
      useSimplerRemoteImageBase
    />
  );

/** Shown in place of a stranger's message. */
const RequestLine = ({ conversation: { viewerContext } }: Shown) => {
  const { colors, atoms } = useTheme();
  const followers = viewerContext?.counterParty?.viewerContext?.followersYouKnow;
  // Without follower data the whole line goes, tag included: a request tagged 'automated' but
  // lacking followersYouKnow shows neither. Past this check viewerContext is known to exist, which
  // is why the next line reads it without a question mark.
  if (!followers) return null;
  // A missing tag, or one that tagLabels does not list, finds no label, and the pill is left out.
  const tag = tagLabels.get(viewerContext.tag ?? '');
  return (
    <View style={styles.requestLine}>
      <View style={atoms.flex1}>
        <FollowersYouKnowContent
          condensed
          users={followers.users ?? []}
          totalCount={followers.totalCount ?? 0}
        />
      </View>
      {tag && (
        <View style={[styles.tag, atoms.border, { backgroundColor: colors.bgElevated }]}>
          <Text2 size="xs">{tag}</Text2>
        </View>
      )}
    </View>
  );
};

type RowProps = Shown & {
  currentUserZun: number;
  borderStyle: 'none' | 'top' | 'bottom';
  shouldShowConversationTag?: boolean;
};

const ConversationRow = ({
  conversation,
  currentUserZun,
  borderStyle,
  shouldShowConversationTag = false,
}: RowProps) => {
  const { colors, atoms } = useTheme();
  const { manageConversation } = useManageDirectQuibConversation();
  const { triggerImpactAsync } = useHaptics();
  const push = usePush();
  const { conversationId, viewerContext } = conversation;
  // Both conditions are needed: a request in a list that does not ask for tags still shows its
  // last message. The same flag skips the preview and adds the request line, so the two cannot
  // appear together.
  const isTagged = shouldShowConversationTag && viewerContext?.category === 'request';
  const border = { none: undefined, top: atoms.borderT, bottom: atoms.borderB }[borderStyle];

  const open = () => {
    const attributes = {
      info: '[Direct Quibs] Press conversation in default inbox to load',
      conversation_id: conversationId,
      conversation_is_group: conversation.isGroup,
      conversation_unread_count: viewerContext?.unreadCount,
    };
    monitoring.addAction('brimlark_custom_press_convo', attributes, 'tap');
    push('PlaintextDirectQuibsConversation', {
      conversationId,
      counterParty: viewerContext?.counterParty,
      create: false,
    });
  };
  const manage = () => {
    void triggerImpactAsync();
    // Passing the conversation along spares the sheet a fetch, since it loads the record only when
    // none is given.
    manageConversation({ conversationId, conversation });
  };

  return (
    <Press
      testID="conversation-row"
      onPress={open}
      onLongPress={manage}
      accessibilityActions={longPressActions}
      onAccessibilityAction={manage}
      style={styles.row}
      pressedStyle={[atoms.opacity75, { backgroundColor: colors.bgHover }]}
    >
      <Picture conversation={conversation} />
      <View style={[styles.content, border]}>
        <PlaintextLastDirectQuib
          conversation={conversation}
          currentUserZun={currentUserZun}
          skipLastMessagePreviewRender={isTagged}
        />
        {isTagged && <RequestLine conversation={conversation} />}
      </View>
    </Press>
  );
};

/**
 * The listed copy serves as the cache's fallback only while isLive is true. The final ?? covers a
 * lookup that yields nothing, so the row still has a conversation to draw.
 */
const useLatestCopy = (isLive: boolean, listed: DirectQuibConversation) =>
  useGloballyCachedDirectQuibInboxConversation({ fallback: isLive ? listed : undefined }) ?? listed;

/**
 * Wrapped once at module level, so every row calls the same hook function on each render.
 */
const useShownCopy = heldWhileCovered(useLatestCopy);

/**
 * The listed conversation is taken out of the props under another name, so the spread cannot carry
 * it into the row in place of the settled copy.
 */
export const PlaintextDirectQuibConversationListItem = ({ conversation: fallback, ...props }: RowProps) => {
  const conversation = useShownCopy(fallback, fallback.conversationId);
  return <ConversationRow {...props} conversation={conversation} />;
};

/**
 * The border belongs to content, not to row, so it starts beside the picture instead of under it.
 * Stretching content to the row's full height keeps that border at the row's edge even when the
 * text is short.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 80,
    paddingHorizontal: sizes.s3,
  },
  content: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: 2, paddingVertical: sizes.s2 },
  requestLine: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: 24 },
  tag: { justifyContent: 'center', minHeight: 24, paddingHorizontal: sizes.s2, borderRadius: 40 },
});
