import { File } from 'expo-file-system';
import { type PasteEventPayload, TextInputWrapper } from 'expo-paste-input';
import { Text } from '@/components/text/Text';
import { Field } from './Field';
import type { RichFieldProps } from './richFieldProps';

/**
 * A JPEG or PNG, or else a picture of any type: emoji that people have made are HEIC pictures. An upload converts what
 * the network doesn't take.
 */
const findPastedImage = (paste: PasteEventPayload) => {
  if (paste.type !== 'images') return undefined;
  const uri = paste.uris.find(candidate => /\.(jpe?g|png)/.test(candidate)) ?? paste.uris[0];
  if (!uri) return undefined;
  const name = uri.slice(uri.lastIndexOf('/') + 1);
  const extension = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  // The file's own types leave its size out when they are read for a browser.
  const { size } = new File(uri) as unknown as { size: number };
  return { uri, name, type: `image/${extension === 'jpg' ? 'jpeg' : extension}`, size };
};

/** A multi-line input with colored text that accepts pasted images. Phones take the text from the children. */
export const RichField = ({
  value: _,
  children,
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
        inputStyle={[{ minHeight, maxHeight }, textStyle, inputStyle]}
      >
        <Text style={textStyle}>{children}</Text>
      </Field>
    </TextInputWrapper>
  );
};
