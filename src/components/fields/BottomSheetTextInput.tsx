import { SheetInput } from '@/platform/SheetInput';
import type { FieldProps } from './Field';
import { TextInput } from './TextInput';

/** A text field in a bottom sheet: while it has the focus, the sheet stays above the keyboard. */
export const BottomSheetTextInput = (props: FieldProps) => <TextInput {...props} Input={SheetInput} />;
