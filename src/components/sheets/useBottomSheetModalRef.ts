import { useRef } from 'react';
import type { BottomSheetModalMethods } from './BottomSheetModal';

/**
 * A reference to give to one `BottomSheetModal`, with the sheet's methods on it. Before the sheet is mounted
 * they do nothing.
 */
export const useBottomSheetModalRef = () => useRef<BottomSheetModalMethods>(null);
