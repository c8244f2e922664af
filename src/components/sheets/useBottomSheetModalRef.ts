import { useRef } from 'react';
import type { BottomSheetModalMethods } from './BottomSheetModal';

/** A ref for one `BottomSheetModal`; null until the sheet is mounted. */
export const useBottomSheetModalRef = () => useRef<BottomSheetModalMethods>(null);
