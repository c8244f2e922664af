import type { InfiniteData } from '@tanstack/react-query';
import type { Result } from '@/api/operations/operation';
import type { DirectQuibConversation, DirectQuibInboxResult } from '@/api/records/DirectQuibConversation';
import { filterSharing, mapSharing } from '@/utilities/records';

export type DirectQuibInboxPage = Result<DirectQuibInboxResult>;
export type InboxPages = InfiniteData<DirectQuibInboxPage, unknown>;

type Conversations = DirectQuibConversation[];
type Summary = Omit<DirectQuibInboxResult, 'conversations'>;

const editPages = (
  inbox: InboxPages,
  edit: (conversations: Conversations, pageIndex: number) => Conversations,
): InboxPages => {
  const pages = mapSharing(inbox.pages, (page, index) => {
    const conversations = edit(page.result.conversations, index);
    return conversations === page.result.conversations
      ? page
      : { ...page, result: { ...page.result, conversations } };
  });
  return pages === inbox.pages ? inbox : { ...inbox, pages };
};

const isPinned = (conversation: DirectQuibConversation) => !!conversation.viewerContext?.pinned;

const placeBehindPinned = (conversations: Conversations, placed: DirectQuibConversation) => {
  const others = conversations.filter(({ conversationId }) => conversationId !== placed.conversationId);
  return [...others.filter(isPinned), placed, ...others.filter(other => !isPinned(other))];
};

export const findInInbox = (inbox: InboxPages | undefined, conversationId: string) =>
  inbox?.pages
    .flatMap(page => page.result.conversations)
    .find(conversation => conversation.conversationId === conversationId);

/** Puts the conversation on the first page, behind the pinned ones. */
export const addToInbox = (inbox: InboxPages, conversation: DirectQuibConversation) =>
  editPages(removeFromInbox(inbox, conversation.conversationId), (conversations, pageIndex) =>
    pageIndex === 0 ? placeBehindPinned(conversations, conversation) : conversations,
  );

export const removeFromInbox = (inbox: InboxPages, conversationId: string) =>
  editPages(inbox, conversations =>
    filterSharing(conversations, conversation => conversation.conversationId !== conversationId),
  );

export const updateInInbox = (
  inbox: InboxPages,
  conversationId: string,
  update: (conversation: DirectQuibConversation) => DirectQuibConversation,
) =>
  editPages(inbox, conversations =>
    mapSharing(conversations, conversation =>
      conversation.conversationId === conversationId ? update(conversation) : conversation,
    ),
  );

/** Removes the one-to-one conversations with a user; groups stay. */
export const dropUser = (inbox: InboxPages, zun: number) =>
  editPages(inbox, conversations =>
    filterSharing(conversations, ({ viewerContext }) => viewerContext?.counterParty?.zun !== zun),
  );

export const moveToTop = (inbox: InboxPages, conversationId: string) => {
  const moved = findInInbox(inbox, conversationId);
  if (!moved) return inbox;
  return editPages(removeFromInbox(inbox, conversationId), (conversations, pageIndex) =>
    pageIndex === 0 ? [moved, ...conversations] : conversations,
  );
};

/** The conversation stays on its page. */
export const moveBehindPinned = (inbox: InboxPages, conversationId: string) =>
  editPages(inbox, conversations => {
    const moved = conversations.find(conversation => conversation.conversationId === conversationId);
    return moved ? placeBehindPinned(conversations, moved) : conversations;
  });

/** Every page has the summary of the other inboxes, but only the last page's is read. */
export const editSummary = (inbox: InboxPages, edit: (summary: Summary) => Summary): InboxPages => ({
  ...inbox,
  pages: inbox.pages.map((page, index) =>
    index === inbox.pages.length - 1 ? { ...page, result: { ...page.result, ...edit(page.result) } } : page,
  ),
});

/**
 * Lays a fresh first page over a longer list; what it pushed down stays behind it. Returns undefined when the page
 * doesn't account for the change: it doesn't join up with the list, or a conversation has left.
 */
export const mergeFirstPage = (inbox: InboxPages, page: DirectQuibInboxPage) => {
  if (!page.next?.cursor) return { pages: [page], pageParams: inbox.pageParams.slice(0, 1) };
  const { conversations: fresh, ...summary } = page.result;
  const last = fresh.at(-1);
  // Behind a page full of pinned conversations, anything may have moved.
  if (!last || isPinned(last)) return undefined;
  const freshIds = new Set(fresh.map(({ conversationId }) => conversationId));
  const cachedIds = inbox.pages.flatMap(({ result }) => result.conversations.map(it => it.conversationId));
  const seam = cachedIds.indexOf(last.conversationId);
  if (seam < 0 || cachedIds.slice(0, seam).some(id => !freshIds.has(id))) return undefined;
  const merged = editPages(inbox, (conversations, pageIndex) => {
    const others = filterSharing(conversations, ({ conversationId }) => !freshIds.has(conversationId));
    return pageIndex === 0 ? [...fresh, ...others] : others;
  });
  return editSummary(merged, () => summary);
};
