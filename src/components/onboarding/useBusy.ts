import { useState } from 'react';
import { useOnFocus } from '@/routing/useOnFocus';

/** Whether a step is at work. It stays so while the next step opens, and has ended for whoever comes back. */
export const useBusy = () => {
  const [isBusy, setIsBusy] = useState(false);
  useOnFocus(() => setIsBusy(false));
  return [isBusy, setIsBusy] as const;
};
