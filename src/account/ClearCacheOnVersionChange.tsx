import { useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useLayoutEffect, useState } from 'react';
import { monitoring } from '@/platform/monitoring';
import { useVersion } from './Version';

/** Cached answers may not fit a new version. Holds back what lies below it until that is settled. */
export const ClearCacheOnVersionChange = ({ children }: PropsWithChildren) => {
  const queryClient = useQueryClient();
  const { hasVersionChanged } = useVersion();
  const [isChecked, setIsChecked] = useState(false);

  useLayoutEffect(() => {
    // Layout effects run anew when React shows again what it had hidden.
    if (isChecked) return;
    if (hasVersionChanged) queryClient.clear();
    setIsChecked(true);
  }, [isChecked, hasVersionChanged, queryClient]);

  useEffect(() => {
    if (isChecked) monitoring.addAction('load_provider', { name: 'ClearCacheOnVersionChange' });
  });

  return isChecked && children;
};
