import { useSheetList } from './BottomSheetHost';

/** Returns a function that closes every open sheet of the host. */
export const useCloseSheets = () => {
  const list = useSheetList();
  return () => list?.change({ type: 'closeAll' });
};
