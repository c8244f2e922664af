/*
 * Supplies two separate steps for a quib in the feed. One hands the quib and its reason to shared
 * state and opens the info prompt, and the other sends feedback to the API.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useRecordQuibFeedback } from '@/api/quibs/quibCuration';
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useQuibToTakeAction } from '@/state/QuibToTakeAction';
import { quibInfoPromptKey } from '@/storage/promptKeys';

/** Explains why the feed shows the quib, or asks for fewer like it. */
export const useFeedSteps = (quib: QuibRecord, reason?: IncludeReason) => {
  const recordQuibFeedback = useRecordQuibFeedback();
  const { setQuibToTakeAction } = useQuibToTakeAction();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const showFailure = useFailureToast();
  return {
    explain: () => {
      trackEvent(SharedAmpEvent.ShowQuibInfo);
      // Set before the prompt is shown, because that prompt takes its quib from this state. The
      // copy adds the reason without changing the original record.
      setQuibToTakeAction({ quib: { ...quib, reason } });
      showGlobalPrompt({ key: quibInfoPromptKey });
    },
    showFewer: async () => {
      // Shown before the request for an immediate answer; if the request fails, the catch clears
      // it so that the promise and the failure do not stand together.
      toast.show('Quibs like this will appear less often', { placement: 'top' });
      try {
        await recordQuibFeedback({ quibHash: quib.hash });
        trackEvent(SharedAmpEvent.ClickShowFewerLikeThis);
      } catch (error) {
        toast.hideAll();
        showFailure(error);
      }
    },
  };
};
