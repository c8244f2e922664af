/*
 * Draws a code as a row of boxes while a transparent text input on top holds the real text. The
 * parent owns the value: edits go out through onChange and come back as characters in the boxes.
 * The row is hidden from screen readers, which meet the labelled input instead.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, TextInput, type TextInputInstance, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type CodeInputProps = {
  codeLength: number;
  value: string;
  /**
   * Receives digits only, cut to codeLength: with a length of 6, a pasted "123 4567" arrives as
   * "123456".
   */
  onChange: (code: string) => void;
  autoFocus?: boolean;
};

/**
 * The border is always drawn, in the background's colour unless this box is next, so moving the
 * highlight changes no sizes.
 */
const Box = ({ character, isNext }: { character: string; isNext: boolean }) => {
  const { colors } = useTheme();
  return (
    <View
      style={[
        styles.box,
        { backgroundColor: colors.bgInputElevated, borderColor: colors.bgInputElevated },
        isNext && { borderColor: colors.borderActionPrimary },
      ]}
    >
      <Text2 size="2xl" weight="semibold">
        {character}
      </Text2>
    </View>
  );
};

/** One box per character, under a single invisible input. */
export const CodeInput = ({ codeLength, value, onChange, autoFocus }: CodeInputProps) => {
  const input = useRef<TextInputInstance>(null);
  const [isFocused, setIsFocused] = useState(false);
  // The box to highlight. With 6 boxes, 2 typed characters give index 2; a full code gives min(6,
  // 5) = 5, so the highlight stays on the last box.
  const next = Math.min(value.length, codeLength - 1);

  // Submitting turns the highlight off by itself. An input that still has focus fires no new
  // onFocus, so a press sets the flag here as well.
  const focus = () => {
    setIsFocused(true);
    input.current?.focus();
  };

  return (
    <Pressable accessible={false} tabIndex={-1} onPress={focus}>
      <View style={styles.row} aria-hidden>
        {Array.from({ length: codeLength }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: boxes are identified by position
          <Box key={index} character={value[index] ?? ' '} isNext={isFocused && index === next} />
        ))}
      </View>
      <TextInput
        ref={input}
        accessibilityLabel="Code"
        value={value}
        // Not limited in length, because a code may be pasted as "123 456".
        onChangeText={text => onChange(text.replace(/\D/g, '').slice(0, codeLength))}
        autoFocus={autoFocus}
        keyboardType="number-pad"
        textContentType="oneTimeCode"
        autoComplete="one-time-code"
        caretHidden
        onFocus={() => setIsFocused(true)}
        onSubmitEditing={() => setIsFocused(false)}
        style={styles.input}
      />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: sizes.s2 },
  box: {
    flex: 1,
    maxWidth: 52,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    borderWidth: 2,
  },
  input: { ...StyleSheet.absoluteFill, opacity: 0 },
});
