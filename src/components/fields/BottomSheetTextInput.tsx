import { BottomSheetTextInput as SheetInput } from '@gorhom/bottom-sheet';
import type { FieldProps } from './Field';
import { TextInput, type TextInputProps } from './TextInput';

/** A text field in a bottom sheet: while it has the focus, the sheet stays above the keyboard. */
export const BottomSheetTextInput = (props: TextInputProps) => (
  <TextInput {...props} Input={SheetInput as FieldProps['Input']} />
);
