/*
 * Asks for confirmation, then deletes the quib and reports a failure. onAgreed runs after the
 * viewer agrees but before the request, so a menu can close without waiting for the network. The
 * DeleteQuib event therefore counts agreed attempts, while the reaction is tracked only once the
 * deletion has succeeded.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDeleteQuib } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { DeleteQuibError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { askToConfirm } from '@/platform/askToConfirm';

/** Deletes the quib after confirmation. */
export const useDeleteStep = (quib: QuibRecord, onAgreed: () => void) => {
  const deleteQuib = useDeleteQuib();
  const trackQuibReaction = useTrackQuibReaction();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  return async () => {
    const title = 'Are you sure you want to delete this quib?';
    // Declining ends the step before onAgreed, so nothing is closed, tracked or sent.
    if (!(await askToConfirm({ title, confirm: 'Delete', isDestructive: true }))) return;
    const { hash, author } = quib;
    const quibZun = author.zun;
    onAgreed();
    trackEvent(SharedAmpEvent.DeleteQuib, { quibHash: hash, quibZun });
    try {
      await deleteQuib({ quib });
      trackQuibReaction({ quibHash: hash, type: QuibReactionType.Delete, undo: false, quibZun });
    } catch (error) {
      // The wrapper carries the hash, so the tracked error tells which quib could not be deleted.
      trackError(new DeleteQuibError({ error, hash }));
      toast.show('Failed to delete quib.', { type: 'danger', placement: 'top' });
    }
  };
};
