import type { ReactNode } from 'react';
import { EventingProvider } from '@/analytics/EventingProvider';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { useQuibToTakeAction } from '@/state/QuibToTakeAction';

/** A prompt for the selected quib; its events are attributed to where that quib was shown. */
export const QuibPrompt = ({
  storageKey,
  withExtraShadow,
  children,
}: {
  storageKey: string;
  withExtraShadow?: boolean;
  children: (quib: QuibRecord) => ReactNode;
}) => {
  const { quib, eventProps } = useQuibToTakeAction();
  return (
    <GlobalPrompt storageKey={storageKey} withExtraShadow={withExtraShadow} isWanted={!!quib}>
      <EventingProvider {...eventProps}>{quib && children(quib)}</EventingProvider>
    </GlobalPrompt>
  );
};
