import type { InfiniteData } from '@tanstack/react-query';
import type { Result } from '@/api/operations/operation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { mapSharing } from '@/utilities/records';
import { newerCursor } from './messageCursor';

/** Newest first. */
export type Messages = DirectQuibMessage[];
export type MessagesPage = Result<{ messages: Messages }>;

/** A cursor, or the message that a jump landed on, so that a refetch stays there. Undefined for the newest page. */
export type MessagesPageParam = string | { around: string } | undefined;
export type MessagePages = InfiniteData<MessagesPage, MessagesPageParam>;

export const messagesOf = (list: { pages: MessagesPage[] } | undefined) =>
  list?.pages.flatMap(page => page.result.messages) ?? [];

export const editPage = (page: MessagesPage, edit: (messages: Messages) => Messages): MessagesPage => {
  const messages = edit(page.result.messages);
  return messages === page.result.messages ? page : { ...page, result: { ...page.result, messages } };
};

export const editPages = (
  list: MessagePages,
  edit: (messages: Messages, pageIndex: number) => Messages,
): MessagePages => {
  const pages = mapSharing(list.pages, (page, index) => editPage(page, messages => edit(messages, index)));
  return pages === list.pages ? list : { ...list, pages };
};

/** False after a jump to an older stretch. */
export const showsNewest = ({ pages: [first] }: MessagePages) => !!first && !newerCursor(first);

export const isOptimistic = (message: DirectQuibMessage) => !!message.viewerContext?.isOptimistic;

/** A system line built on the device has an id of its own, so the backend's is recognized by its content. */
const isSameLine = (local: DirectQuibMessage, arrived: DirectQuibMessage) =>
  arrived.type !== 'text' &&
  isOptimistic(local) &&
  !isOptimistic(arrived) &&
  local.type === arrived.type &&
  local.senderZun === arrived.senderZun &&
  local.actionTargetUserContext?.zun === arrived.actionTargetUserContext?.zun &&
  local.message === arrived.message;

/** The message's earlier copy among the given ones. */
export const findCopy = (messages: Messages, message: DirectQuibMessage) =>
  messages.find(({ messageId }) => messageId === message.messageId) ??
  messages.findLast(other => isSameLine(other, message));

/** Decides between a message's cached copy and the one being added. */
export type ChooseCopy = (cached: DirectQuibMessage, added: DirectQuibMessage) => DirectQuibMessage;

export const preferAdded: ChooseCopy = (_, added) => added;

/** For a message built on the device: the backend's copy knows more, and may have arrived first. */
export const preferConfirmed: ChooseCopy = (cached, added) => (isOptimistic(cached) ? added : cached);

/** Its time is from the device's clock, which can't be compared with the backend's. */
const hasLocalTime = ({ viewerContext }: DirectQuibMessage) => viewerContext?.isOptimistic !== undefined;

/**
 * Puts the backend's copy of a message where the backend has it: older than what it received later, and than what it
 * has yet to receive. `copy` is the one that it replaces.
 */
const insertByTime = (messages: Messages, message: DirectQuibMessage, copy?: DirectQuibMessage) => {
  const copyIndex = copy ? messages.indexOf(copy) : -1;
  const isOlder = (other: DirectQuibMessage, index: number) => {
    if (other === copy || (other.type === 'text' && isOptimistic(other))) return false;
    const lead = message.serverTimestamp - other.serverTimestamp;
    return hasLocalTime(other) || lead > 0 || (lead === 0 && index > copyIndex);
  };
  const found = messages.findIndex(isOlder);
  const index = found === -1 ? messages.length : found;
  return [...messages.slice(0, index), message, ...messages.slice(index)].filter(other => other !== copy);
};

/** Adds a message, or replaces its earlier copy, which moves only if it was built on the device. */
export const putMessage = (messages: Messages, message: DirectQuibMessage, choose: ChooseCopy) => {
  const copy = findCopy(messages, message);
  if (!copy) return hasLocalTime(message) ? [message, ...messages] : insertByTime(messages, message);
  const chosen = choose(copy, message);
  return hasLocalTime(copy) && !hasLocalTime(chosen)
    ? insertByTime(messages, chosen, copy)
    : mapSharing(messages, other => (other === copy ? chosen : other));
};

export const addMessage = (list: MessagePages, message: DirectQuibMessage, choose: ChooseCopy) => {
  const holder = list.pages.findIndex(page => findCopy(page.result.messages, message));
  if (holder === -1 && !showsNewest(list)) return list;
  return editPages(list, (messages, index) =>
    index === Math.max(holder, 0) ? putMessage(messages, message, choose) : messages,
  );
};

export const hasReacted = (message: DirectQuibMessage, reaction: string) =>
  !!message.viewerContext?.reactions?.includes(reaction);

const countReaction = ({ reactions = [] }: DirectQuibMessage, reaction: string, change: number) =>
  (reactions.some(total => total.reaction === reaction) ? reactions : [...reactions, { reaction, count: 0 }])
    .map(total => (total.reaction === reaction ? { reaction, count: total.count + change } : total))
    .filter(({ count }) => count > 0);

/** Gives or takes back the viewer's reaction. Repeating it changes nothing. */
export const setReaction = (
  message: DirectQuibMessage,
  reaction: string,
  isGiven: boolean,
): DirectQuibMessage => {
  if (hasReacted(message, reaction) === isGiven) return message;
  const others = message.viewerContext?.reactions?.filter(own => own !== reaction) ?? [];
  return {
    ...message,
    reactions: countReaction(message, reaction, isGiven ? 1 : -1),
    viewerContext: { ...message.viewerContext, reactions: isGiven ? [...others, reaction] : others },
  };
};
