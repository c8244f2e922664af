import { useTrackEvent } from '@/analytics/EventingProvider';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useQuibToTakeAction } from '@/state/QuibToTakeAction';

/** Shows one of the app's prompts about a quib; its events count for the place where the quib is drawn. */
export const useShowQuibPrompt = (quib: QuibRecord) => {
  const { defaultEventProps } = useTrackEvent();
  const { setQuibToTakeAction } = useQuibToTakeAction();
  const { showGlobalPrompt } = useGlobalPrompts();
  return (key: string) => {
    setQuibToTakeAction({ quib: { ...quib, reason: undefined }, eventProps: defaultEventProps });
    showGlobalPrompt({ key });
  };
};
