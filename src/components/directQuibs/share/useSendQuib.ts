import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useSendDirectQuib } from '@/api/directQuibs/send';
import type { ShareTarget } from '@/api/operations/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { getQuibURL } from '@/routing/getQuibURL';
import { generateMessageId } from '@/utilities/generateMessageId';
import { addressOf, targetId } from './shareTargets';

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

type Unsent = { note: string; failures: { target: ShareTarget; messageId: string }[] };

/** What the last sends left undone, by sender and quib, so that the next ones reach only those who lack the message. */
const unsentByQuib = new Map<string, Unsent>();
const nothingUnsent: Unsent = { note: '', failures: [] };

/** Sends a quib to each target separately, and tells the viewer how it went once all sends have ended. */
export const useSendQuib = (quib: QuibRecord) => {
  const { zun, displayName, username, pfp } = useCurrentUser_UNSAFE();
  const sendDirectQuib = useSendDirectQuib();
  const toast = useRootToast();
  const key = `${zun} ${quib.hash}`;
  const unsent = unsentByQuib.get(key) ?? nothingUnsent;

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
      targets.map(async target => {
        const earlier = unsent.failures.find(failure => targetId(failure.target) === targetId(target));
        // Under its old id, a message that did arrive isn't stored twice.
        const messageId = (note === unsent.note && earlier?.messageId) || generateMessageId();
        const { error } = await sendDirectQuib({
          data: { ...content, ...addressOf(target, zun), messageId },
        }).catch((error: unknown) => ({ error }));
        return { target, messageId, error };
      }),
    );
    const failures = outcomes.filter(({ error }) => error);
    for (const { error } of failures) trackError(error);
    unsentByQuib.set(key, failures.length ? { note, failures } : nothingUnsent);
    if (failures.length) toast.show('Failed to send direct quib', { type: 'danger' });
    else
      toast.show(targets.length === 1 ? 'Message sent' : 'Messages sent separately', {
        type: 'shareSheetDirectQuibs',
        duration: 5000,
        placement: 'bottom',
      });
  };
  return { sendQuib, unsentNote: unsent.note, unsentTargets: unsent.failures.map(({ target }) => target) };
};
