import { useEffect, useMemo, useSyncExternalStore } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import type { OfConversation } from '@/api/directQuibs/conversations';
import { onChangeElsewhere } from '@/platform/otherTabs';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground } from '@/utilities/hooks';
import { createDrafts, draftsKey } from './createDrafts';

const useDraftsState = () => {
  const zun = useCurrentUser()?.zun;
  const drafts = useMemo(() => createDrafts(zun), [zun]);
  useEffect(() => void drafts.load(), [drafts]);
  // What another browser tab has sent is no draft any more.
  useEffect(() => onChangeElsewhere(draftsKey(zun), drafts.sync), [zun, drafts]);
  useOnForeground(() => void drafts.sync());
  return drafts;
};

/** The value doesn't change with the drafts, so saving on every keystroke re-renders nothing. */
export const [DirectQuibsDraftsProvider, useDirectQuibsDrafts] = createStateContext(useDraftsState, {
  load: async () => {},
  sync: async () => {},
  getExistingDraft: () => undefined,
  saveDraft: async () => {},
  replaceEnd: async () => {},
  returnText: async () => {},
  subscribe: () => () => {},
});

/** Follows a conversation's draft, which also changes when the drafts load or a failed message is put back. */
export const useDirectQuibDraft = ({ conversationId }: OfConversation) => {
  const { subscribe, getExistingDraft } = useDirectQuibsDrafts();
  return useSyncExternalStore(subscribe, () => getExistingDraft({ conversationId }));
};
