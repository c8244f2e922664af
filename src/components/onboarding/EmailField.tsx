import { Text2 } from '@/components/text/Text2';
import { OnboardingFormField } from './OnboardingFormField';

type EmailFieldProps = {
  value: string;
  onChange: (email: string) => void;
  /** Runs the step's button from the keyboard, while it can be pressed. */
  onSubmit: (() => unknown) | undefined;
};

/** Takes the e-mail address that a letter is sent to. */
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
