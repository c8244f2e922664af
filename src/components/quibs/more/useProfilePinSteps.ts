/*
 * Offers pinning and unpinning as two functions, leaving the choice between them to the caller.
 * Both follow the same order: question, event, onAgreed, request. Declining stops before the
 * event, so the caller's menu stays as it was.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePinQuibOnUserProfile, useUnpinQuibOnUserProfile } from '@/api/quibs/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { askToConfirm } from '@/platform/askToConfirm';

const pinQuestion = {
  title: 'Pin this quib',
  message:
    'This will appear at the top of your profile and replace any previously pinned quib. Are you sure?',
  confirm: 'Pin',
};
const unpinQuestion = {
  title: 'Unpin from your profile',
  message: 'Are you sure?',
  confirm: 'Unpin',
  isDestructive: true,
};

/** Pins the quib to the viewer's profile, or unpins it, after confirmation. */
export const useProfilePinSteps = (quib: QuibRecord, onAgreed: () => void) => {
  const pinQuib = usePinQuibOnUserProfile();
  const unpinQuib = useUnpinQuibOnUserProfile();
  const { trackEvent } = useAnalytics();
  const showFailure = useFailureToast();
  return {
    pin: async () => {
      if (!(await askToConfirm(pinQuestion))) return;
      trackEvent(SharedAmpEvent.ClickPinQuibToProfile);
      onAgreed();
      // The catch keeps the returned promise from rejecting when the request fails.
      // useMoreActionOptions uses this function directly as a press handler, without the catch
      // that its closeAnd adds.
      await pinQuib({ quib }).catch(showFailure);
    },
    unpin: async () => {
      if (!(await askToConfirm(unpinQuestion))) return;
      // Tracked on agreement, so the event also counts unpins whose request then fails.
      trackEvent(SharedAmpEvent.ClickUnpinQuibFromProfile);
      onAgreed();
      await unpinQuib({ quib }).catch(showFailure);
    },
  };
};
