/*
 * Connects a prompt session to a sheet that is controlled through a ref. The session says when to
 * present and when to close, an effect turns that into calls on the sheet, and the sheet's
 * dismissal goes back to the session through `onClosed`.
 */
import { useEffect } from 'react';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { type PromptProps, snapPointsOf } from './Prompt';
import { usePromptSession } from './usePromptSession';

type ModalPromptProps = Omit<
  PromptProps,
  | 'snapPoints'
  | 'enableTouchThrough'
  | 'withExtraShadow'
  | 'onBackdropPress'
  | 'animationConfigs'
  | 'displayedInModalPresentationScreen'
> & {
  /** The sheet's name in monitoring. */
  name: string;
};

/** An app-wide prompt that doesn't wait for other prompts. */
export const ModalPrompt = ({
  name,
  children,
  shouldPresent,
  storageKey,
  height,
  enableDynamicSizing,
  onCloseCallback,
}: ModalPromptProps) => {
  const sheet = useBottomSheetModalRef();
  // A height of "60%" gives ["60%"]. With `enableDynamicSizing`, or without a height, this is
  // undefined and the sheet fits its content.
  const snapPoints = snapPointsOf({ height, enableDynamicSizing });
  // Unlike `Prompt`, passes no guard to the session.
  const { isPresented, isClosing, onClosed } = usePromptSession({
    storageKey,
    shouldPresent,
    onCloseCallback,
  });

  useEffect(() => {
    // A prompt can still count as presented while it closes, so without the second condition the
    // sheet could be presented again on its way out.
    if (isPresented && !isClosing) sheet.current?.present();
    if (isClosing) sheet.current?.close();
  }, [isPresented, isClosing, sheet]);

  return (
    <BottomSheetModal
      name={name}
      ref={sheet}
      enableDynamicSizing={!snapPoints}
      snapPoints={snapPoints}
      onDismiss={onClosed}
      displayedInModalPresentationScreen
    >
      {children}
    </BottomSheetModal>
  );
};
