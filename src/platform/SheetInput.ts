import { BottomSheetTextInput } from '@gorhom/bottom-sheet';
import type { TextInput } from 'react-native';

/** The input for fields inside a bottom sheet, which keeps the sheet above the keyboard. */
export const SheetInput = BottomSheetTextInput as unknown as typeof TextInput;
