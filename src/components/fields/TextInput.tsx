/*
 * Turns off automatic capitals and turns on correction and spell check, unless the caller's props
 * say otherwise.
 */
import { Field, type FieldProps } from './Field';

export const TextInput = (props: FieldProps) => (
  <Field autoCapitalize="none" autoCorrect spellCheck {...props} />
);
