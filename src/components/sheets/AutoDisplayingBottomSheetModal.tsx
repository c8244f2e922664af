import { type ReactNode, type Ref, useImperativeHandle } from 'react';
import { Platform, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { FullWindowOverlay } from 'react-native-screens';
import { useOnMount } from '@/utilities/hooks';
import { useSheetList } from './BottomSheetHost';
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
  /** On iOS a modal screen covers the app's root view; this renders the sheet above it. */
  displayedInModalPresentationScreen?: boolean;
};

const inFullWindow = (sheet: ReactNode) => (
  <FullWindowOverlay>
    <GestureHandlerRootView style={StyleSheet.absoluteFill}>{sheet}</GestureHandlerRootView>
  </FullWindowOverlay>
);

/** A sheet that is open while it is mounted, replacing any that were already open. */
export const AutoDisplayingBottomSheetModal = ({
  ref,
  displayedInModalPresentationScreen = false,
  keepsOtherSheets = false,
  ...props
}: AutoDisplayingBottomSheetModalProps) => {
  const sheet = useBottomSheetModalRef();
  const closeSheets = useCloseSheets();
  const isHostInModal = useSheetList()?.isInModalScreen;
  const isCovered = displayedInModalPresentationScreen && !isHostInModal && Platform.OS === 'ios';

  useImperativeHandle(ref, () => ({ close: () => sheet.current?.close() }));

  useOnMount(() => {
    if (!keepsOtherSheets) closeSheets();
    sheet.current?.present();
  });

  return <BottomSheetModal {...props} ref={sheet} wrap={isCovered ? inFullWindow : undefined} />;
};
