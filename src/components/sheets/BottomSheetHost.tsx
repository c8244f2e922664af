import { createContext, type PropsWithChildren, use, useState, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { createSheetList, type PresentedSheet, type SheetList } from './sheetList';

const SheetListContext = createContext<SheetList | undefined>(undefined);

export const useSheetList = () => use(SheetListContext);

const SheetOutlet = ({ sheet }: { sheet: PresentedSheet }) => sheet.render?.(sheet);

/** Renders the sheets opened by its descendants on top of its children. */
export const BottomSheetHost = ({
  children,
  isInModalScreen,
}: PropsWithChildren<{ isInModalScreen?: boolean }>) => {
  const [list] = useState(() => createSheetList({ isInModalScreen }));
  const sheets = useSyncExternalStore(list.subscribe, list.getSheets, list.getSheets);
  return (
    <SheetListContext value={list}>
      <View style={{ flex: 1 }} aria-hidden={sheets.some(({ isClosing }) => !isClosing)}>
        {children}
      </View>
      {sheets.map(sheet => (
        <SheetOutlet key={sheet.id} sheet={sheet} />
      ))}
    </SheetListContext>
  );
};
