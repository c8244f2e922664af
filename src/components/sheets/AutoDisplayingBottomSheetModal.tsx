import { type ReactNode, type Ref, useImperativeHandle } from 'react';
import { useOnMount } from '@/utilities/hooks';
import { BottomSheetModal } from './BottomSheetModal';
import { useBottomSheetModalRef } from './useBottomSheetModalRef';
import { useCloseSheets } from './useCloseSheets';

type AutoDisplayingBottomSheetModalProps = {
  name: string;
  children: ReactNode;
  onDismiss?: () => void;
  ref?: Ref<{ close: () => void }>;
  /** Opens above the other sheets instead of closing them. */
  keepsOtherSheets?: boolean;
  displayedInModalPresentationScreen?: boolean;
};

/** A sheet that is open while it is mounted, replacing any that were already open. */
export const AutoDisplayingBottomSheetModal = ({
  ref,
  keepsOtherSheets = false,
  ...props
}: AutoDisplayingBottomSheetModalProps) => {
  const sheet = useBottomSheetModalRef();
  const closeSheets = useCloseSheets();

  useImperativeHandle(ref, () => ({ close: () => sheet.current?.close() }));

  useOnMount(() => {
    if (!keepsOtherSheets) closeSheets();
    sheet.current?.present();
  });

  return <BottomSheetModal {...props} ref={sheet} />;
};
