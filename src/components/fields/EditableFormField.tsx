/*
 * Builds a form field from an optional label and a bare Field with a line below it. The label also
 * serves as the accessibility label, even when it isn't displayed, with the placeholder as the
 * fallback; a caller's own accessibilityLabel overrides both.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { typeScale } from '@/components/theme/typeScale';
import { Field, type FieldProps } from './Field';

const heightPerLine = 30;

export const EditableFormFieldLabel = ({ label }: { label?: string }) => (
  <Text2 size="lg" color="muted">
    {label}
  </Text2>
);

/**
 * The value component sets these two itself, so callers can't pass them.
 */
type ValueProps = Omit<FieldProps, 'variant' | 'inputStyle'>;

const EditableFormFieldValue = (props: ValueProps) => {
  const { atoms } = useTheme();
  const { fontScale } = useWindowDimensions();
  const lines = props.multiline ? props.numberOfLines : undefined;
  // Three lines at a font scale of 1.5 give 3 * 30 * 1.5 = 135, used as an exact height; without a
  // line count it stays undefined and no height is imposed.
  const height = lines && lines * heightPerLine * fontScale;
  return (
    <Field
      clearButtonMode="always"
      {...props}
      variant="bare"
      containerStyle={atoms.borderB}
      inputStyle={[
        styles.input,
        props.multiline && typeScale.lg,
        height !== undefined && { height, minHeight: height, maxHeight: height },
      ]}
    />
  );
};

/** A label above an underlined text input. */
export const EditableFormField = ({
  label,
  withLabel = true,
  ...props
}: ValueProps & { label?: string; withLabel?: boolean }) => (
  <View>
    {withLabel && <EditableFormFieldLabel label={label} />}
    <EditableFormFieldValue accessibilityLabel={label ?? props.placeholder} {...props} />
  </View>
);

const styles = StyleSheet.create({ input: { fontSize: typeScale.lg.fontSize, paddingHorizontal: 0 } });
