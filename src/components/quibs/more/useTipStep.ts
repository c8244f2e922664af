/*
 * Sends a fixed tip to the quib's author and explains a refusal. The returned function passes the
 * work through a module-level guard, keyed by quib hash, so separate uses of the hook share it.
 * Success ends in a toast, and failure goes to explain.
 */
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { getUnknownErrorMessage, isInsufficientZintsError } from '@/api/client/apiErrors';
import { useTipQuib } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { showAlert } from '@/platform/showAlert';
import { usePush } from '@/routing/useNavigationMethods';
import { oneAtATime } from '@/utilities/oneAtATime';
import { resolveUsername } from '@/utilities/userNames';

/**
 * The request, the success toast and the alert all read this value, so the amount sent and the
 * amount named stay equal.
 */
const zintsAmount = 10;

// The row can still be pressed while its sheet closes, and each call pays.
const sendTip = oneAtATime();

export const useTipStep = (quib: QuibRecord) => {
  const tipQuib = useTipQuib();
  const trackQuibReaction = useTrackQuibReaction();
  const toast = useRootToast();
  const push = usePush();
  const { hash, author } = quib;

  // A lack of zints is an expected answer, so it returns before trackError and offers the way to
  // the Zints screen. Other errors are tracked and shown with their own message, or the general
  // one if that is empty.
  const explain = (error: unknown) => {
    if (isInsufficientZintsError(error)) {
      showAlert('Insufficient zints', `You need at least ${zintsAmount} zints.`, [
        { text: 'Do not gift', style: 'cancel' },
        { text: 'Learn more', isPreferred: true, onPress: () => push('Zints') },
      ]);
      return;
    }
    trackError(error);
    showAlert(getUnknownErrorMessage(error) || 'Error gifting zints, please try again later');
  };
  const step = async () => {
    // Tracked before the request, so refused tips count as well.
    trackQuibReaction({ quibHash: hash, type: QuibReactionType.Tip, undo: false, quibZun: author.zun });
    try {
      await tipQuib({ quib, zintsAmount });
      toast.show(`Sent ${resolveUsername(author)} ${zintsAmount} zints`, { type: 'success' });
    } catch (error) {
      explain(error);
    }
  };
  return () => sendTip(hash, step);
};
