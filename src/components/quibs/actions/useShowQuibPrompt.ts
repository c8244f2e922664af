import type { QuibRecord } from '@/api/records/QuibRecord';
import { useTrackEvent } from '@/app/analytics/EventingProvider';
import { useGlobalPrompts } from '@/app/contexts/GlobalPrompts';
import { useQuibToTakeAction } from '@/app/contexts/QuibToTakeAction';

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
