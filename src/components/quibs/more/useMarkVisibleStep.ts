/*
 * Makes the author's quibs visible again through one request that serves both mutes and blocks.
 * Only the tracked event tells the two apart. The event and the disclaimer follow a successful
 * request; a failure is tracked and answered with a toast instead.
 */
import { useMarkVisibleFromQuib } from '@/api/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { trackError } from '@/app/errors/trackError';
import { useRootToast } from '@/components/toasts/useRootToast';
import { showAlert } from '@/platform/showAlert';
import { changesTakeTime, getUserMarkVisibleDisclaimer } from './visibilityDisclaimers';

/** Lifts a mute or a block of the quib's author. */
export const useMarkVisibleStep = ({ hash: quibHash, author }: QuibRecord) => {
  const markVisible = useMarkVisibleFromQuib();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  return async () => {
    // A missing viewerContext counts as not blocked, so it leads to ClickUnmute; only a truthy
    // blocking flag leads to ClickUnblock.
    const wasBlocked = !!author.viewerContext?.blocking;
    const event = wasBlocked ? SharedAmpEvent.ClickUnblock : SharedAmpEvent.ClickUnmute;
    try {
      await markVisible({ targetZun: author.zun, quibHash });
      trackEvent(event);
      showAlert(getUserMarkVisibleDisclaimer({ user: author }), changesTakeTime);
    } catch (error) {
      trackError(error);
      toast.show('Failed, please try again', { type: 'danger', placement: 'top' });
    }
  };
};
