/*
 * An email field whose value is held by the parent, with a note below it about the message to
 * come.
 */
import { Text2 } from '@/components/text/Text2';
import { OnboardingFormField } from './OnboardingFormField';

type EmailFieldProps = {
  value: string;
  onChange: (email: string) => void;
  /** Submits from the keyboard; undefined while the step's button is disabled. */
  onSubmit: (() => unknown) | undefined;
};

export const EmailField = ({ value, onChange, onSubmit }: EmailFieldProps) => (
  <>
    <OnboardingFormField
      value={value}
      onChangeText={text => onChange(text.trim())}
      placeholder="Email"
      autoFocus
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="email"
      keyboardType="email-address"
      maxLength={254}
      returnKeyType="go"
      onSubmitEditing={onSubmit}
    />
    <Text2 color="muted">We'll send you an email now to verify it.</Text2>
  </>
);
