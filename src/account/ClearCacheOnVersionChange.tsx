import { useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useLayoutEffect, useState } from 'react';
import { monitoring } from '@/platform/monitoring';
import { useVersion } from './Version';

/** Cached responses may not match a new version. Renders its children after the check. */
export const ClearCacheOnVersionChange = ({ children }: PropsWithChildren) => {
  const queryClient = useQueryClient();
  const { hasVersionChanged } = useVersion();
  const [isChecked, setIsChecked] = useState(false);

  useLayoutEffect(() => {
    // Layout effects run again when React reveals a suspended tree.
    if (isChecked) return;
    if (hasVersionChanged) queryClient.clear();
    setIsChecked(true);
  }, [isChecked, hasVersionChanged, queryClient]);

  useEffect(() => {
    if (isChecked) monitoring.addAction('load_provider', { name: 'ClearCacheOnVersionChange' });
  });

  return isChecked && children;
};
