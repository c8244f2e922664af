/*
 * Keeps drag order and removals as local overlays on the backend's list, so both show before the
 * requests finish. A failed request clears its overlay, which reveals the backend's state again,
 * and shows a toast.
 */
import { useState } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDeleteUserQuibAction, useSetUserQuibActionPosition } from '@/api/quibs/installedActions';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useUserAppContext } from '@/state/UserAppContext';

/** The installed actions with the user's changes applied at once. A change that fails is taken back. */
export const useInstalledActions = () => {
  const { quibActions } = useUserAppContext();
  const deleteAction = useDeleteUserQuibAction();
  const setPosition = useSetUserQuibActionPosition();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  // The order holds until the backend's list changes; ids are never reused, so a removal holds for good.
  const [dragged, setDragged] = useState<{ from: readonly QuibAction[]; order: QuibAction[] }>();
  const [removedIds, setRemovedIds] = useState<string[]>([]);
  // Compared by identity: a new quibActions array from the context makes the dragged order
  // obsolete, without an effect to clear it.
  const ordered = dragged?.from === quibActions ? dragged.order : quibActions;

  const move = async (order: QuibAction[], to: number) => {
    const moved = order[to];
    if (!moved) return;
    setDragged({ from: quibActions, order });
    try {
      // Positions start at one, list indexes at zero: dropping an action in the first place gives
      // to = 0 and sends 1.
      await setPosition({ actionId: moved.id, position: to + 1 });
    } catch (error) {
      trackError(error);
      setDragged(undefined);
      toast.show('Failed, please try again', { type: 'danger' });
    }
  };

  const remove = async ({ id, name, octicon, action, actionUrl }: QuibAction) => {
    trackEvent(SharedAmpEvent.RemoveQuibAction, {
      actionName: name,
      actionIcon: octicon,
      actionType: action.actionType,
      actionUrl,
    });
    // The updater form keeps several removals in flight apart, so a failed one restores its own id
    // alone.
    setRemovedIds(ids => [...ids, id]);
    try {
      await deleteAction({ actionId: id });
    } catch (error) {
      trackError(error);
      setRemovedIds(ids => ids.filter(other => other !== id));
      toast.show('Failed to delete quib action', { type: 'danger' });
    }
  };

  return { actions: ordered.filter(({ id }) => !removedIds.includes(id)), move, remove };
};
