import { useRef } from 'react';
import { useBottomSheetModalRef } from './useBottomSheetModalRef';

/** Controls a confirmation: `modalRef` goes to its `BottomSheetModal`, `props` to `ConfirmActionBottomSheet`. */
export const useConfirmBottomSheet = ({
  onConfirm,
  onCancel,
}: {
  onConfirm: () => unknown;
  onCancel?: () => unknown;
}) => {
  const modalRef = useBottomSheetModalRef();
  // The buttons stay pressable while the sheet slides out; only the first press counts.
  const isAnswered = useRef(false);

  const open = () => {
    isAnswered.current = false;
    modalRef.current?.present();
  };
  const close = () => modalRef.current?.close();
  const answer = (action?: () => unknown) => {
    if (isAnswered.current) return;
    isAnswered.current = true;
    close();
    action?.();
  };
  return {
    open,
    close,
    modalRef,
    props: { onConfirm: () => answer(onConfirm), onCancel: () => answer(onCancel) },
  };
};
