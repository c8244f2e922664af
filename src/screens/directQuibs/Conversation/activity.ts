import { replaceEqualDeep } from '@tanstack/react-query';
import { createContext, useState } from 'react';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';

/** The whole record, for the few components that follow its last message and its read state. */
export const LiveConversation = createContext<DirectQuibConversation | undefined>(undefined);

const withoutActivity = (conversation: DirectQuibConversation): DirectQuibConversation => {
  const { lastMessage, lastReadTime, selfLastReadTime, unreadCount, hasMention, ...fields } = conversation;
  const { access, category, archived, muted, pinned, counterParty, inviter, tag } =
    fields.viewerContext ?? {};
  return {
    ...fields,
    viewerContext: { access, category, archived, muted, pinned, counterParty, inviter, tag },
  };
};

/** The record without what changes with every message, so that the header and the composer hold still. */
export const useWithoutActivity = (conversation: DirectQuibConversation | undefined) => {
  const current = conversation && withoutActivity(conversation);
  const [kept, setKept] = useState(current);
  const shared = replaceEqualDeep(kept, current);
  if (shared !== kept) setKept(shared);
  return shared;
};
