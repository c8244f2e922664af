import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { resolveUsernameShort } from '@/utilities/userNames';

/** A run with a `zun` is a name that opens that user's profile. */
export type SystemLineRun = { text: string; zun?: number };

/** The words of a system message: undefined for a type that this version doesn't know, empty if there is nothing to say. */
export const systemLine = (line: DirectQuibMessage, viewerZun: number): SystemLineRun[] | undefined => {
  const { type, message, senderZun, senderContext, actionTargetUserContext: target } = line;
  const byActor = (words: string) => ({
    text: `${senderZun === viewerZun ? 'You' : resolveUsernameShort(senderContext)} ${words}`,
  });
  const membership = (byThemselves: string, byOther: string) => {
    if (!target) return [];
    const name = { text: resolveUsernameShort(target), zun: target.zun };
    return target.zun === senderZun ? [name, { text: ` ${byThemselves}` }] : [byActor(`${byOther} `), name];
  };

  switch (type) {
    case 'pin_message':
      return [byActor('pinned a message')];
    case 'group_membership_addition':
      return membership('joined via a link', 'added');
    case 'group_membership_removal':
      return membership('left', 'removed');
    case 'group_name_change':
      return [byActor(`changed group name to ${message}`)];
    case 'message_ttl_change':
      return [byActor(`set messages to auto-delete in ${message} ${message === '1' ? 'day' : 'days'}`)];
  }
};
