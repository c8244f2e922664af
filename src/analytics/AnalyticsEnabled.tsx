/*
 * Holds the analytics choice in React state and shares it through a context. Storage is read once
 * at mount; a later change updates the state at once and is then written to storage.
 */
import { useEffect, useState } from 'react';
import { getItem, setItem } from '@/storage/items';
import { isAnalyticsEnabledKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';

const useAnalyticsEnabledState = () => {
  const [isEnabled, setIsEnabled] = useState<boolean>();

  useEffect(() => {
    getItem({ key: isAnalyticsEnabledKey, fallback: true }).then(stored => setIsEnabled(!!stored));
  }, []);

  // Undefined means that the choice is still loading, which must stay distinct from a stored
  // false.
  if (isEnabled === undefined) return undefined;
  return {
    isEnabled,
    setIsEnabled: (value: boolean) => {
      setIsEnabled(value);
      setItem({ key: isAnalyticsEnabledKey, value });
    },
  };
};

/** Whether screens may send analytics. Renders nothing until the stored choice is known. */
export const [AnalyticsEnabledProvider, useAnalyticsEnabled] = createStateContext(useAnalyticsEnabledState, {
  isEnabled: true,
  setIsEnabled: () => {},
});
