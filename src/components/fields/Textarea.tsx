import { Field, type FieldProps } from './Field';

type TextareaProps = FieldProps & { height?: number; minHeight?: number; maxHeight?: number };

export const Textarea = ({
  numberOfLines,
  height,
  minHeight,
  maxHeight,
  inputStyle,
  ...props
}: TextareaProps) => (
  <Field
    {...props}
    numberOfLines={numberOfLines}
    multiline={numberOfLines !== 1}
    inputStyle={[
      height !== undefined && { height },
      minHeight !== undefined && { minHeight },
      maxHeight !== undefined && { maxHeight },
      inputStyle,
    ]}
  />
);
