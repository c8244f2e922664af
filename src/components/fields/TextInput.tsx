import { Field, type FieldProps } from './Field';

export type TextInputProps = FieldProps & { paddingLeft?: number };

export const TextInput = ({ paddingLeft, inputStyle, ...props }: TextInputProps) => (
  <Field
    autoCapitalize="none"
    autoCorrect
    spellCheck
    {...props}
    inputStyle={[paddingLeft !== undefined && { paddingLeft }, inputStyle]}
  />
);
