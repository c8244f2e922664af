/*
 * Renders a text input inside a styled container and registers it with the shared listeners that
 * blur inputs. The variant picks the container's look, focus adds a ring to the default one, and
 * caller styles follow the built-in ones so that they win. Caller props are spread over the
 * input's defaults, but the focus handlers and the style are set after them and merge in what the
 * caller gave.
 */
import { type ComponentType, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  Platform,
  TextInput as PlatformInput,
  type TextInputProps as PlatformInputProps,
  type StyleProp,
  StyleSheet,
  type TextInputInstance,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { fontFor } from '@/components/theme/fonts';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { typeScale } from '@/components/theme/typeScale';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useUnfocusInputs } from '@/state/UnfocusInputs';

export type FieldProps = Omit<PlatformInputProps, 'style'> & {
  ref?: Ref<TextInputInstance>;
  variant?: 'default' | 'well' | 'bare';
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  /** Replaces the underlying input component. */
  Input?: ComponentType<PlatformInputProps & { ref?: Ref<TextInputInstance> }>;
};

/** Registers the input so that any screen can blur it. */
const useUnfocusableInput = (ref: Ref<TextInputInstance> | undefined) => {
  const input = useRef<TextInputInstance>(null);
  const { addListener, removeListener } = useUnfocusInputs();
  // The input gets the internal ref and the caller's ref mirrors it, because blurring needs the
  // instance even when no ref is given. With no dependency list, the mirror is refreshed after
  // each render.
  useImperativeHandle<TextInputInstance | null, TextInputInstance | null>(ref, () => input.current);
  useEffect(() => {
    // Reads the ref when called, so it reaches whichever input is mounted then. The cleanup must
    // pass this same function to removeListener.
    const unfocus = () => input.current?.blur();
    addListener(unfocus);
    return () => removeListener(unfocus);
  }, [addListener, removeListener]);
  return input;
};

/** The base of all text fields. */
export const Field = ({
  ref,
  variant = 'default',
  containerStyle,
  inputStyle,
  Input = PlatformInput,
  onFocus,
  onBlur,
  ...props
}: FieldProps) => {
  const { colors, atoms } = useTheme();
  const input = useUnfocusableInput(ref);
  const [isFocused, setIsFocused] = useState(false);
  // Undefined counts as editable, as it does in the platform input.
  const isEditable = props.editable !== false;
  const look = {
    default: [atoms.rounded, atoms.border],
    well: [atoms.roundedLg, { backgroundColor: colors.bgInputElevated }],
    bare: [],
  }[variant];
  return (
    <View
      style={[
        look,
        !isEditable && variant !== 'bare' && { backgroundColor: colors.bgMuted },
        isFocused &&
          variant === 'default' && {
            borderColor: colors.borderActionPrimary,
            boxShadow: `inset 0 0 0 1px ${colors.borderActionPrimary}`,
          },
        containerStyle,
      ]}
    >
      {!props.multiline && <ClearOfToasts />}
      <Input
        ref={input}
        accessibilityLabel={props.placeholder}
        placeholderTextColor={colors.textFaint}
        selectionColor={colors.inputSelection}
        cursorColor={colors.inputSelection}
        underlineColorAndroid="transparent"
        hitSlop={hitSlop}
        {...props}
        onFocus={event => {
          // The caller's handler was taken out of the props, so it has to be called here or it
          // would be lost.
          setIsFocused(true);
          onFocus?.(event);
        }}
        onBlur={event => {
          setIsFocused(false);
          onBlur?.(event);
        }}
        style={[
          styles.input,
          { color: isEditable ? colors.textDefault : colors.textMuted },
          props.multiline ? styles.severalLines : styles.oneLine,
          props.multiline && { minHeight: heightOfLines(props.numberOfLines) },
          inputStyle,
          fontFor(inputStyle),
        ]}
      />
    </View>
  );
};

const { fontSize, lineHeight, letterSpacing } = typeScale.base;

/**
 * Without a line count this is one line plus 24. The caller's inputStyle comes later in the style
 * list and can override this minimum.
 */
const heightOfLines = (lines = 1) => lines * lineHeight + 24;

const styles = StyleSheet.create({
  // The field's own focus ring replaces the browser's outline.
  input: { fontSize, letterSpacing, paddingHorizontal: sizes.s3, outlineStyle: 'solid', outlineWidth: 0 },
  oneLine: { minHeight: 44, paddingVertical: 0 },
  severalLines: {
    lineHeight,
    paddingVertical: sizes.s3,
    textAlignVertical: 'top',
    // Native inputs already grow with their text.
    ...Platform.select({ web: { fieldSizing: 'content' } as TextStyle }),
  },
});
