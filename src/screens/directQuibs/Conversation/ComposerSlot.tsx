/*
 * Picks what stands below the messages: nothing, a disabled composer or the working one. The
 * record decides which, through `isGroup` and the viewer's access and category. The reply target
 * and the send callbacks come from the parent and pass straight through, so no state is kept here.
 */
import type { ComponentProps } from 'react';
import { Keyboard } from 'react-native';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { PlaintextDirectQuibComposer } from '@/components/directQuibs/composer/PlaintextDirectQuibComposer';
import { PlaintextDirectQuibDisabledComposer } from '@/components/directQuibs/composer/PlaintextDirectQuibDisabledComposer';
import { activeMembers } from '@/components/directQuibs/groups/members';
import { resolveUsernameShort } from '@/utilities/userNames';

type ComposerSlotProps = { conversation: DirectQuibConversation } & Pick<
  ComponentProps<typeof PlaintextDirectQuibComposer>,
  'intentText' | 'replyTo' | 'onDismissReplyTo' | 'onBeforeSend' | 'onAfterSend'
>;

/** The composer, or why there is none. An invitation to a group has to be accepted first. */
export const ComposerSlot = ({
  conversation,
  intentText,
  replyTo,
  onDismissReplyTo,
  onBeforeSend,
  onAfterSend,
}: ComposerSlotProps) => {
  const { conversationId, isGroup, name, isCollectionTokenGated, participants, removedZuns, viewerContext } =
    conversation;
  const { access, category, counterParty } = viewerContext ?? {};
  const members = activeMembers({ participants, removedZuns });
  // Tested before the access, so a group request shows nothing even with 'read' access. A
  // one-to-one request goes on and can be answered.
  if (isGroup && category === 'request') return null;
  if (access === 'read')
    return (
      <PlaintextDirectQuibDisabledComposer
        conversationIsGroup={isGroup}
        conversationCounterParty={counterParty}
      />
    );
  // A one-to-one chat without a counterparty shares the group's branch, so `resolveUsernameShort`
  // is not called with undefined. An empty group name also falls back to 'Group'.
  const title =
    isGroup || !counterParty
      ? name || 'Group'
      : counterParty.displayName || resolveUsernameShort(counterParty);
  // The key remounts the composer for another conversation, so its local state doesn't carry over.
  return (
    <PlaintextDirectQuibComposer
      key={conversationId}
      conversationId={conversationId}
      conversationName={title}
      conversationCategory={category}
      conversationIsTokenGated={isCollectionTokenGated}
      conversationParticipants={members}
      intentText={intentText}
      replyTo={replyTo}
      onDismissReplyTo={onDismissReplyTo}
      onBeforeSend={onBeforeSend}
      onAfterSend={onAfterSend}
      onInputBlur={Keyboard.dismiss}
    />
  );
};
