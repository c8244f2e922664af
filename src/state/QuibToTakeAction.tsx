import { useState } from 'react';
import type { EventingProperties } from '@/analytics/EventingProvider';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { createStateContext } from '@/utilities/createStateContext';

type ChosenQuib = {
  quib?: QuibRecord;
  /** Where the quib was shown, for the prompt's events. */
  eventProps?: EventingProperties;
};

const useChosenQuib = () => {
  const [chosen, setChosen] = useState<ChosenQuib>({});
  return {
    ...chosen,
    setQuibToTakeAction: ({ quib, eventProps }: ChosenQuib) => setChosen({ quib, eventProps }),
  };
};

/** The quib that a prompt at the root is about to act on. */
export const [QuibToTakeActionProvider, useQuibToTakeAction] = createStateContext<
  ReturnType<typeof useChosenQuib>
>(useChosenQuib, { setQuibToTakeAction: () => {} });
