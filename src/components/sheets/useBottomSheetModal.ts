import { use } from 'react';
import { useSheetList } from './BottomSheetHost';
import { CurrentSheetContext } from './CurrentSheet';

export const useBottomSheetModal = () => {
  const list = useSheetList();
  const { close } = use(CurrentSheetContext);
  return {
    /** Closes the enclosing sheet. */
    dismiss: () => close(),
    /** Closes every open sheet of the host. */
    dismissAll: () => list?.change({ type: 'closeAll' }),
  };
};
