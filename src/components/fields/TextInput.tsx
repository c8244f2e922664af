import { Field, type FieldProps } from './Field';

export type TextInputProps = FieldProps & { paddingLeft?: number };

export const TextInput = ({ paddingLeft, inputStyle, ...properties }: TextInputProps) => (
  <Field
    autoCapitalize="none"
    autoCorrect
    spellCheck
    {...properties}
    inputStyle={[paddingLeft !== undefined && { paddingLeft }, inputStyle]}
  />
);
