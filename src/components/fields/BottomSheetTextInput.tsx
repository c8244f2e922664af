import { SheetInput } from '@/platform/SheetInput';
import { TextInput, type TextInputProps } from './TextInput';

/** A text field in a bottom sheet: while it has the focus, the sheet stays above the keyboard. */
export const BottomSheetTextInput = (props: TextInputProps) => <TextInput {...props} Input={SheetInput} />;
