import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';

/** Whether a step is at work. It stays so while the next step opens, and has ended for whoever comes back. */
export const useBusy = () => {
  const [isBusy, setIsBusy] = useState(false);
  useFocusEffect(useCallback(() => setIsBusy(false), []));
  return [isBusy, setIsBusy] as const;
};
