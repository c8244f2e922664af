import { createContext, type PropsWithChildren, use, useState, useSyncExternalStore } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createSheetList, type PresentedSheet, type SheetList } from './sheetList';

const SheetListContext = createContext<SheetList | undefined>(undefined);

export const useSheetList = () => use(SheetListContext);

const SheetRoomContext = createContext<{ height?: number; topInset?: number }>({});

/** How high the place for a sheet is, and how much at its top stays free. */
export const useSheetRoom = () => {
  const { top } = useSafeAreaInsets();
  const window = useWindowDimensions();
  const { height, topInset = 0 } = use(SheetRoomContext);
  return { height: height ?? window.height, topInset: Math.max(top, topInset) };
};

const SheetOutlet = ({ sheet }: { sheet: PresentedSheet }) => sheet.render?.(sheet);

/** Renders the sheets opened by its descendants on top of its children. */
export const BottomSheetHost = ({
  children,
  isInModalScreen,
  topInset,
}: PropsWithChildren<{
  isInModalScreen?: boolean;
  /** For what lies above the sheets, if that is more than the system covers. */
  topInset?: number;
}>) => {
  const [list] = useState(() => createSheetList({ isInModalScreen }));
  const [height, setHeight] = useState<number>();
  const sheets = useSyncExternalStore(list.subscribe, list.getSheets, list.getSheets);
  return (
    <SheetListContext value={list}>
      <View
        style={{ flex: 1 }}
        aria-hidden={sheets.some(({ isClosing }) => !isClosing)}
        // On iOS, a modal screen is lower than the window.
        onLayout={isInModalScreen ? ({ nativeEvent }) => setHeight(nativeEvent.layout.height) : undefined}
      >
        {children}
      </View>
      <SheetRoomContext value={{ height, topInset }}>
        {sheets.map(sheet => (
          <SheetOutlet key={sheet.id} sheet={sheet} />
        ))}
      </SheetRoomContext>
    </SheetListContext>
  );
};
