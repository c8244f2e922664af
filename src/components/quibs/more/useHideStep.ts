/*
 * Hides a quib by sending a downvote for it together with its channel key. The returned function
 * asks first, then tracks, then sends, and it turns a failed request into a tracked error and a
 * toast, so callers need not handle that failure.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDownvoteQuib } from '@/api/quibs/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { askToConfirm } from '@/platform/askToConfirm';

/** Lets a moderator hide the quib from its channel, after confirmation. */
export const useHideStep = ({ hash: quibHash, author, channel }: QuibRecord) => {
  const downvoteQuib = useDownvoteQuib();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const channelKey = channel?.key;

  return async () => {
    const title = 'Are you sure you want to hide this quib?';
    if (!(await askToConfirm({ title, confirm: 'Hide', isDestructive: true }))) return;
    // Sent before the request, so it counts confirmed attempts, including those that fail. An
    // empty username falls through to the display name because of the || operator.
    trackEvent(SharedAmpEvent.ClickHideQuib, {
      quibHash,
      quibZun: author.zun,
      quibUsername: author.username || author.displayName,
      quibChannelKey: channelKey,
    });
    try {
      await downvoteQuib({ quibHash, channelKey, downvote: true });
      toast.show('Quib hidden', { placement: 'top' });
    } catch (error) {
      trackError(error);
      toast.show('Failed to hide quib', { type: 'danger', placement: 'top' });
    }
  };
};
