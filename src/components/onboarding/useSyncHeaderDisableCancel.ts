import { useEffect, useEffectEvent } from 'react';
import { useUpdateHeaderOptions } from '@/components/screen/LeftAlignedHeader';

/** Disables the header's close button while the screen is busy. */
export const useSyncHeaderDisableCancel = (disableCancel: boolean) => {
  const update = useEffectEvent(useUpdateHeaderOptions());
  useEffect(() => update({ disableCancel }), [disableCancel]);
};
