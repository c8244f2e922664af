import type { ClipboardEvent } from 'react';
import { StyleSheet, type TextInputChangeEvent, type TextStyle } from 'react-native';
import { SteadyScrollView } from '@/components/layout/SteadyScrollView';
import { Text } from '@/components/text/Text';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { Field } from './Field';
import type { RichFieldProps } from './richFieldProps';

/** A textarea has only one color, so its text is transparent and a colored copy beneath sets its height. */
export const RichField = ({
  children,
  minHeight,
  maxHeight,
  containerStyle,
  inputStyle,
  textStyle,
  onImagePaste,
  scrollEnabled,
  onChange,
  onSelectionChange,
  ...props
}: RichFieldProps) => {
  const { colors } = useTheme();
  /** Browsers report the caret only for keys and clicks, not for text that is pasted from a menu or dictated. */
  const reportCaret = (event: TextInputChangeEvent) => {
    onChange?.(event);
    const { selectionStart: start, selectionEnd: end } = event.target as unknown as HTMLTextAreaElement;
    onSelectionChange?.({ ...event, nativeEvent: { ...event.nativeEvent, selection: { start, end } } });
  };
  const onPaste = (event: ClipboardEvent) => {
    const { files, types } = event.clipboardData;
    const file = [...files].find(({ type }) => type === 'image/png' || type === 'image/jpeg');
    // Office apps add a picture of the text to what they copy.
    const isRichText = types.includes('text/plain') && types.includes('text/html');
    if (!file || isRichText || !onImagePaste) return;
    event.preventDefault();
    onImagePaste({ pastedImageFile: { uri: URL.createObjectURL(file), name: file.name, type: file.type } });
  };
  const shared = [{ textAlign: props.textAlign }, textStyle, inputStyle];
  const transparent = {
    color: 'transparent',
    backgroundColor: 'transparent',
    caretColor: colors.inputSelection,
  } as TextStyle;
  return (
    <Box style={containerStyle}>
      <div onPaste={onPaste} style={{ display: 'contents' }}>
        <SteadyScrollView
          scrollEnabled={scrollEnabled}
          style={{ minHeight, maxHeight }}
          contentContainerStyle={styles.content}
        >
          <Text aria-hidden style={shared}>
            {children}
            {/* Gives an empty last line its height. */ '\u200b'}
          </Text>
          <Field
            {...props}
            multiline
            variant="bare"
            onChange={reportCaret}
            onSelectionChange={onSelectionChange}
            containerStyle={StyleSheet.absoluteFill}
            inputStyle={[shared, styles.input, transparent]}
          />
        </SteadyScrollView>
      </div>
    </Box>
  );
};

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  input: { flex: 1, minHeight: 0, overflow: 'hidden' },
});
