/*
 * Makes Field multi-line unless exactly one line is asked for; leaving numberOfLines out gives a
 * multi-line field.
 */
import { Field, type FieldProps } from './Field';

export const Textarea = (props: FieldProps) => <Field {...props} multiline={props.numberOfLines !== 1} />;
