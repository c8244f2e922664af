import { useTrackEvent } from '@/analytics/EventingProvider';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { type GlobalPromptKey, useGlobalPrompts } from '@/state/GlobalPrompts';
import { useQuibToTakeAction } from '@/state/QuibToTakeAction';

/** Opens a global prompt for a quib; its events are attributed to where the quib is shown. */
export const useShowQuibPrompt = (quib: QuibRecord) => {
  const { defaultEventProps } = useTrackEvent();
  const { setQuibToTakeAction } = useQuibToTakeAction();
  const { showGlobalPrompt } = useGlobalPrompts();
  return (key: GlobalPromptKey) => {
    setQuibToTakeAction({ quib: { ...quib, reason: undefined }, eventProps: defaultEventProps });
    showGlobalPrompt({ key });
  };
};
