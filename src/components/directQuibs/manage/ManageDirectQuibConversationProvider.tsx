/*
 * Lets any screen below it open the sheets of a conversation, and draws them beside its children.
 * One request is shown at a time; each gets a higher turn as its key, so React mounts fresh sheets
 * even for the same conversation.
 */
import { createContext, type PropsWithChildren, use, useRef, useState } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { forwarded } from '@/utilities/forwardedContexts';
import { ConversationSheets, type ConversationTarget, type SheetRequest } from './ConversationSheets';

const refuse = (): never => {
  throw new Error('Must be called in ManageDirectQuibConversationContext provider');
};

/**
 * These fail when called, not when read, so a component can render signed out as long as it calls
 * neither.
 */
const withoutProvider = {
  manageConversation: (_: ConversationTarget): void => refuse(),
  deleteConversation: async (_: ConversationTarget): Promise<{ deleted: boolean }> => refuse(),
};

const ManageContext = forwarded(createContext(withoutProvider));

/** `manageConversation` opens a conversation's options; `deleteConversation` only asks whether to delete it. */
export const useManageDirectQuibConversation = () => use(ManageContext);

export const ManageDirectQuibConversationProvider = ({ children }: PropsWithChildren) => {
  const isSignedIn = useIsSignedIn();
  const [shown, setShown] = useState<{ request: SheetRequest; turn: number }>();
  const latest = useRef<SheetRequest>(undefined);
  if (shown && !isSignedIn) setShown(undefined);

  const open = (request: SheetRequest) => {
    // A delete question still waiting is answered with false before it is replaced, or its promise
    // would stay pending. If it was already answered, this call changes nothing.
    latest.current?.answerDelete?.({ deleted: false });
    latest.current = request;
    setShown(previous => ({ request, turn: (previous?.turn ?? 0) + 1 }));
  };
  const value: typeof withoutProvider = {
    manageConversation: open,
    deleteConversation: target => new Promise(answerDelete => open({ ...target, answerDelete })),
  };

  // The provider stays while signed out: adding it later would remount every screen.
  return (
    <ManageContext value={isSignedIn ? value : withoutProvider}>
      {children}
      {shown && <ConversationSheets key={shown.turn} request={shown.request} />}
    </ManageContext>
  );
};
