import { useEffect, useEffectEvent } from 'react';
import { useUpdateHeaderOptions } from '@/components/screen/LeftAlignedHeader';

/** Keeps the header's close button out of reach while the screen is busy. */
export const useSyncHeaderDisableCancel = (disableCancel: boolean) => {
  const update = useEffectEvent(useUpdateHeaderOptions());
  useEffect(() => update({ disableCancel }), [disableCancel]);
};
