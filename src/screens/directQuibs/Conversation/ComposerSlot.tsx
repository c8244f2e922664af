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
export const ComposerSlot = ({ conversation, ...props }: ComposerSlotProps) => {
  const { conversationId, isGroup, name, isCollectionTokenGated, viewerContext } = conversation;
  const { access, category, counterParty } = viewerContext ?? {};
  if (isGroup && category === 'request') return null;
  if (access === 'read')
    return (
      <PlaintextDirectQuibDisabledComposer
        conversationIsGroup={isGroup}
        conversationCounterParty={counterParty}
      />
    );
  const title =
    isGroup || !counterParty
      ? name || 'Group'
      : counterParty.displayName || resolveUsernameShort(counterParty);
  return (
    <PlaintextDirectQuibComposer
      {...props}
      key={conversationId}
      conversationId={conversationId}
      conversationName={title}
      conversationCategory={category}
      conversationIsTokenGated={isCollectionTokenGated}
      conversationParticipants={activeMembers(conversation)}
      onInputBlur={Keyboard.dismiss}
    />
  );
};
