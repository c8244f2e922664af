/*
 * Pins or unpins a quib on the viewer's profile with a single function that picks its direction
 * from quib.pinned. It asks the matching question, tracks the event, calls onAgreed and only then
 * sends the request, so a menu can close while the write is still running.
 */
import { usePinQuibOnUserProfile, useUnpinQuibOnUserProfile } from '@/api/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { trackError } from '@/app/errors/trackError';
import { useRootToast } from '@/components/toasts/useRootToast';
import { askToConfirm } from '@/platform/askToConfirm';

/**
 * Event and question sit in one object so that they switch together with their counterparts in
 * unpinning.
 */
const pinning = {
  event: SharedAmpEvent.ClickPinQuibToProfile,
  question: {
    title: 'Pin this quib',
    message:
      'This will appear at the top of your profile and replace any previously pinned quib. Are you sure?',
    confirm: 'Pin',
  },
};

const unpinning = {
  event: SharedAmpEvent.ClickUnpinQuibFromProfile,
  question: {
    title: 'Unpin from your profile',
    message: 'Are you sure?',
    confirm: 'Unpin',
    isDestructive: true,
  },
};

/** Pins the viewer's own quib to the top of their profile, or lets it go back to its place. */
export const useProfilePinStep = (quib: QuibRecord, onAgreed: () => void) => {
  const pin = usePinQuibOnUserProfile();
  const unpin = useUnpinQuibOnUserProfile();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  return async () => {
    // A truthy quib.pinned gives the unpinning question and event, and below it the unpin call;
    // false or undefined gives the pinning set.
    const { event, question } = quib.pinned ? unpinning : pinning;
    if (!(await askToConfirm(question))) return;
    const write = quib.pinned ? unpin : pin;
    trackEvent(event);
    onAgreed();
    // onAgreed has already run by now, so a failure is reported through a toast and not in the
    // menu.
    try {
      await write({ quib });
    } catch (error) {
      trackError(error);
      toast.show('Failed, please try again', { type: 'danger', placement: 'top' });
    }
  };
};
