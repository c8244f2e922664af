/*
 * Places a count of the characters used and allowed, such as 5/20, beneath a text input. It counts
 * UTF-16 units, so one emoji can add two or more, and a missing value counts as 0.
 */
import { View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import type { FieldProps } from './Field';
import { TextInput } from './TextInput';

/**
 * containerStyle goes to the wrapper around input and counter, not to the input.
 */
export const TextInputWithCounter = ({ containerStyle, ...props }: FieldProps & { maxLength: number }) => (
  <View style={[{ gap: sizes.s1 }, containerStyle]}>
    <TextInput {...props} />
    <Text2 size="sm" color="faint" align="right">{`${props.value?.length ?? 0}/${props.maxLength}`}</Text2>
  </View>
);
