import { use } from 'react';
import { useSheetList } from './BottomSheetHost';
import { CurrentSheetContext } from './CurrentSheet';

export const useBottomSheetModal = () => {
  const list = useSheetList();
  const { close } = use(CurrentSheetContext);
  return {
    /** Closes the sheet that the caller is drawn in. */
    dismiss: () => close(),
    /** Closes every open sheet of the host. */
    dismissAll: () => list?.change({ type: 'closeAll' }),
  };
};
