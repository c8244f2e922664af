import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useSendDirectQuib } from '@/api/directQuibs/send';
import type { ShareTarget } from '@/api/operations/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { getQuibURL } from '@/routing/getQuibURL';
import { generateMessageId } from '@/utilities/generateMessageId';
import { addressOf } from './shareTargets';

/** Without counts and without what only the sender may know, such as their bookmark. */
const snapshotOf = (quib: QuibRecord): QuibRecord => ({
  author: quib.author,
  hash: quib.hash,
  text: quib.text,
  threadHash: quib.threadHash,
  timestamp: quib.timestamp,
  deleted: quib.deleted,
  embeds: quib.embeds,
  parentAuthor: quib.parentAuthor,
  parentHash: quib.parentHash,
  parentSource: quib.parentSource,
  channel: quib.channel,
  replies: { count: 0 },
  reactions: { count: 0 },
  requibs: { count: 0 },
});

/** The notes of failed sends, by sender and quib, so that nobody has to type them again. */
const unsentNotes = new Map<string, string>();

/** Sends a quib to each target separately, and tells the viewer how it went once all sends have ended. */
export const useSendQuib = (quib: QuibRecord) => {
  const { zun, displayName, username, pfp } = useCurrentUser_UNSAFE();
  const sendDirectQuib = useSendDirectQuib();
  const toast = useRootToast();
  const noteKey = `${zun} ${quib.hash}`;

  const sendQuib = async (targets: ShareTarget[], note: string) => {
    const link = getQuibURL({ quibUsername: quib.author.username, quibHash: quib.hash });
    const content = {
      zun,
      type: 'text' as const,
      message: `${link} ${note.trim()}`.trim(),
      senderContext: { zun, displayName, username, pfp },
      optimisticMetadata: { quibs: [snapshotOf(quib)] },
    };
    const outcomes = await Promise.all(
      targets.map(target =>
        sendDirectQuib({
          data: { ...content, ...addressOf(target, zun), messageId: generateMessageId() },
        }).catch((error: unknown) => ({ error })),
      ),
    );
    const failures = outcomes.filter(({ error }) => error);
    for (const { error } of failures) trackError(error);
    unsentNotes.set(noteKey, failures.length ? note : '');
    if (failures.length) toast.show('Failed to send direct quib', { type: 'danger' });
    else
      toast.show(targets.length === 1 ? 'Message sent' : 'Messages sent separately', {
        type: 'shareSheetDirectQuibs',
        duration: 5000,
        placement: 'bottom',
      });
  };
  return { sendQuib, unsentNote: unsentNotes.get(noteKey) ?? '' };
};
