/*
 * Draws a search field whose icon and placeholder lie in an overlay above the input, in place of
 * the input's own placeholder. Focus is local state and the text belongs to the caller; together
 * they decide whether the placeholder or the clear button shows. Focus and blur events update that
 * state first and then go on to the caller's handlers. One inner ref serves clearing, the padding
 * repair and the ref given to the parent.
 */
import { NavigationContext } from '@react-navigation/native';
import { type RefObject, use, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { type DimensionValue, Platform, StyleSheet, type TextInputInstance, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { FieldProps } from './Field';
import { TextInput } from './TextInput';

export type SearchInputProps = Omit<FieldProps, 'variant' | 'containerStyle' | 'inputStyle'> & {
  width?: DimensionValue;
  /** Where the icon and placeholder sit while the field is empty and unfocused. */
  align?: 'center' | 'left';
};

/**
 * Shared by the stylesheet and the Android repair, so that both start the text at the same place.
 */
const iconInset = sizes.s8;

/** Android can drop an input's padding while its screen is covered. */
const useRestoredPadding = (input: RefObject<TextInputInstance | null>) => {
  // Outside a navigator the context yields undefined, where useNavigation would throw; the
  // optional call below then subscribes to nothing.
  const navigation = use(NavigationContext);
  useEffect(() => {
    if (Platform.OS !== 'android') return;
    // The returned unsubscribe function becomes the effect's cleanup. The padding is set natively
    // because React sees an unchanged style and wouldn't send it again.
    return navigation?.addListener('focus', () =>
      input.current?.setNativeProps({ style: { paddingLeft: iconInset } }),
    );
  }, [navigation, input]);
};

export const SearchInput = ({
  ref,
  width,
  align = 'center',
  placeholder,
  onFocus,
  onBlur,
  ...props
}: SearchInputProps) => {
  const { colors } = useTheme();
  const input = useRef<TextInputInstance>(null);
  // The component needs its own ref for blurring and for native props, so the caller's ref is
  // pointed at the same instance.
  useImperativeHandle<TextInputInstance | null, TextInputInstance | null>(ref, () => input.current);
  useRestoredPadding(input);
  // Starts out true with autoFocus, so the placeholder doesn't flash before the focus event
  // arrives.
  const [isFocused, setIsFocused] = useState(!!props.autoFocus);
  // Text keeps the field active after a blur: with "owls" and no focus the clear button stays,
  // with "" and no focus the placeholder returns.
  const isActive = isFocused || !!props.value;

  // Both steps are needed to bring the placeholder back, since either focus or text alone keeps
  // the field active. The caller has to store the reported "" for the text to go.
  const clear = () => {
    props.onChangeText?.('');
    input.current?.blur();
  };
  return (
    <View style={{ width }}>
      <TextInput
        accessibilityLabel={placeholder ?? 'Search'}
        {...props}
        ref={input}
        variant="well"
        clearButtonMode="never"
        onFocus={event => {
          setIsFocused(true);
          onFocus?.(event);
        }}
        onBlur={event => {
          setIsFocused(false);
          onBlur?.(event);
        }}
        inputStyle={[styles.input, isActive && styles.activeInput]}
      />
      <View aria-hidden style={[styles.overlay, !isActive && align === 'center' && styles.centered]}>
        <Ionicons name="search-outline" size={16} color={colors.textFaint} />
        {!isActive && (
          <Text2 color="faint" numberOfLines={1} style={styles.placeholder}>
            {placeholder}
          </Text2>
        )}
      </View>
      {isActive && (
        <Press accessibilityLabel="Clear search" onPress={clear} hitSlop={hitSlop} style={styles.clear}>
          <Ionicons name="close-circle" size={20} color={colors.textFaint} />
        </Press>
      )}
    </View>
  );
};

/**
 * The right padding grows while the field is active, to make room for the clear button. That
 * button's top of 8 centers its 20-point icon in the 36-point input: (36 - 20) / 2 = 8.
 */
const styles = StyleSheet.create({
  input: { height: 36, minHeight: 36, paddingLeft: iconInset, paddingRight: sizes.s2 },
  activeInput: { paddingRight: sizes.s7 },
  overlay: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: sizes.s3,
    right: sizes.s3,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    // Taps fall through and focus the input.
    pointerEvents: 'none',
  },
  centered: { justifyContent: 'center' },
  placeholder: { flexShrink: 1 },
  clear: { position: 'absolute', top: 8, right: 7 },
});
