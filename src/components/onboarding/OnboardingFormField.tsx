import type { Ref } from 'react';
import type { StyleProp, TextInputInstance, ViewStyle } from 'react-native';
import { View } from 'react-native';
import { Field, type FieldProps } from '@/components/fields/Field';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

type ValueProps = Pick<
  FieldProps,
  | 'value'
  | 'onChangeText'
  | 'placeholder'
  | 'autoCapitalize'
  | 'autoComplete'
  | 'autoCorrect'
  | 'autoFocus'
  | 'keyboardType'
  | 'maxLength'
  | 'editable'
  | 'readOnly'
  | 'clearButtonMode'
  | 'numberOfLines'
  | 'onFocus'
  | 'onSubmitEditing'
  | 'returnKeyType'
  | 'accessibilityLabel'
> & { inputRef?: Ref<TextInputInstance> };

const lineHeight = 30;

export const OnboardingFormFieldLabel = ({ label }: { label: string }) => (
  <Text2 style={{ marginBottom: sizes.s2 }}>{label}</Text2>
);

const OnboardingFormFieldValue = ({
  inputRef,
  numberOfLines = 1,
  clearButtonMode = 'always',
  ...input
}: ValueProps) => {
  const height = lineHeight * numberOfLines;
  const isMultiline = numberOfLines > 1;
  return (
    <Field
      {...input}
      ref={inputRef}
      clearButtonMode={clearButtonMode}
      multiline={isMultiline}
      numberOfLines={isMultiline ? numberOfLines : undefined}
      inputStyle={isMultiline && { height, minHeight: height, maxHeight: height }}
    />
  );
};

/** A text field for the sign-in and sign-up screens, with an optional label. */
export const OnboardingFormField = ({
  label,
  containerStyle,
  ...input
}: ValueProps & { label?: string; containerStyle?: StyleProp<ViewStyle> }) => (
  <View style={containerStyle}>
    {!!label && <OnboardingFormFieldLabel label={label} />}
    <OnboardingFormFieldValue accessibilityLabel={label || input.placeholder} {...input} />
  </View>
);
