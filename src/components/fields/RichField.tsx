import { type PasteEventPayload, TextInputWrapper } from 'expo-paste-input';
import { Text } from '@/components/text/Text';
import { Field } from './Field';
import type { RichFieldProps } from './richFieldProps';

const findPastedImage = (paste: PasteEventPayload) => {
  const uri =
    paste.type === 'images' ? paste.uris.find(candidate => /\.(jpe?g|png)/.test(candidate)) : undefined;
  if (!uri) return undefined;
  return {
    uri,
    name: uri.slice(uri.lastIndexOf('/') + 1),
    type: uri.includes('.png') ? 'image/png' : 'image/jpeg',
  };
};

/** A multi-line input with colored text that accepts pasted images. Phones take the text from the children. */
export const RichField = ({
  value: _,
  children,
  height,
  minHeight,
  maxHeight,
  containerStyle,
  inputStyle,
  textStyle,
  onImagePaste,
  ...props
}: RichFieldProps) => {
  const onPaste = (paste: PasteEventPayload) => {
    const pastedImageFile = findPastedImage(paste);
    if (pastedImageFile) onImagePaste?.({ pastedImageFile });
  };
  return (
    <TextInputWrapper onPaste={onPaste} style={containerStyle}>
      <Field
        {...props}
        multiline
        variant="bare"
        inputStyle={[{ height, minHeight, maxHeight }, textStyle, inputStyle]}
      >
        <Text style={textStyle}>{children}</Text>
      </Field>
    </TextInputWrapper>
  );
};
