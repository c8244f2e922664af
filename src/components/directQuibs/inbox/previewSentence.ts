/*
 * Puts the state of a conversation into one sentence for its inbox row. A reaction the viewer has
 * not seen wins over the last message; otherwise the message's type selects the wording. The label
 * is kept apart from the rest so that the caller can emphasise it.
 */
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { resolveUsernameShort } from '@/utilities/userNames';
import { mediaOf, previewText } from '../previewText';

/** The label, if any, is emphasised and followed by a space or a colon. */
export type PreviewSentence = { label?: string; rest: string; colon?: boolean };

/** The latest reaction, if it came after the viewer last read the conversation. */
export const unreadReactionOf = ({ viewerContext }: DirectQuibConversation) => {
  // With no lastReadAt the comparison is against 0, so a reaction with any positive timestamp
  // counts as unread.
  const { unreadReactionMessage: reaction, lastReadAt = 0 } = viewerContext ?? {};
  return reaction && reaction.timestamp > lastReadAt ? reaction : undefined;
};

/**
 * Compares sender and target to tell acting on someone else from acting on oneself: "ada added
 * bob" against "bob joined". The second form uses the target's username instead of the label, so
 * the viewer is not called "You" there, and without a username there is no sentence.
 */
const membershipSentence = (
  { senderZun, actionTargetUserContext: target }: DirectQuibMessage,
  label: string,
  verbs: { other: string; self: string },
) => {
  if (!target) return undefined;
  if (target.zun !== senderZun) return { label, rest: `${verbs.other} ${resolveUsernameShort(target)}` };
  return target.username ? { label: target.username, rest: verbs.self } : undefined;
};

const messageSentence = (message: DirectQuibMessage, label: string, isGroup: boolean) => {
  const text = message.message;
  const plain = isGroup ? { label, rest: text, colon: true } : { rest: text };
  const media = mediaOf(text, message.metadata);
  switch (message.type) {
    case 'text':
    case 'rich_announcement':
      if (!media) return plain;
      // Any media not named 'Photo' is called a video. A caption does not matter here: a link to a
      // picture followed by "Look" still reads "shared an image".
      return { label, rest: media.name === 'Photo' ? 'shared an image' : 'shared a video' };
    case 'pin_message':
      return { label, rest: 'pinned a message' };
    case 'group_membership_addition':
      // The text only decides whether a membership sentence is built; its content does not appear
      // in that sentence, which comes from the sender and the target.
      return text ? membershipSentence(message, label, { other: 'added', self: 'joined' }) : plain;
    case 'group_membership_removal':
      return text ? membershipSentence(message, label, { other: 'removed', self: 'left' }) : plain;
    case 'group_name_change':
      return { label, rest: `changed group name to ${text}` };
    case 'message_ttl_change':
      return { label, rest: `set messages to auto-delete in ${text} ${text === '1' ? 'day' : 'days'}` };
    default:
      return { rest: 'Message is not supported — please update Brimlark' };
  }
};

/** The second line of an inbox row; undefined when there is nothing to show. */
export const previewSentence = (
  conversation: DirectQuibConversation,
  viewerZun: number,
): PreviewSentence | undefined => {
  const reaction = unreadReactionOf(conversation);
  if (reaction) {
    const who = reaction.zun === viewerZun ? 'You' : resolveUsernameShort(reaction);
    const subject = reaction.reactedMessage ? `to "${previewText(reaction.reactedMessage)}"` : '';
    return { rest: `${who} reacted with ${reaction.reaction} ${subject}` };
  }
  const { lastMessage, isGroup } = conversation;
  // An empty string passes this check, because only the type of the message text is tested; a
  // missing sender or message type does not.
  if (!lastMessage?.senderZun || !lastMessage.type || typeof lastMessage.message !== 'string')
    return undefined;
  // "You" is reserved for groups. In a pair the viewer's own username is used, as in "me shared an
  // image", though plain text there drops the label altogether.
  const label = isGroup && lastMessage.senderZun === viewerZun ? 'You' : lastMessage.senderContext?.username;
  return messageSentence(lastMessage, label ?? '', isGroup);
};
