/*
 * Edits the email address kept in the onboarding state. Saving doesn't write to the user's
 * profile: it sends a verification email to the new address, with the wallet's signing function
 * passed along for the request. The shared editor hook controls the saving and its messages.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useSendVerificationEmail } from '@/api/onboarding/signUpSteps';
import { EditableFormField } from '@/components/fields/EditableFormField';
import { EditorPage } from '@/components/fields/EditorPage';
import { useEditorSubmit } from '@/components/fields/useEditorSubmit';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { isEmailValid } from '@/utilities/isEmailValid';

const EditEmailScreenContent = () => {
  // Read from the onboarding state and not from the user record that the other profile editors
  // use. It may be undefined, and the field then starts empty.
  const current = useCachedOnboardingState().result.state.email;
  const [email, setEmail] = useState(current ?? '');
  const { signMessage } = useWallet();
  const sendVerificationEmail = useSendVerificationEmail();
  const { trackEvent } = useAnalytics();
  useEditorSubmit({
    canSave: email !== current && isEmailValid(email),
    // The last option asks the call to leave the onboarding state as it is, although this screen
    // takes its current address from there.
    save: () => sendVerificationEmail({ email, signMessage, invalidateOnboardingStateAfterUpdate: false }),
    settleTime: 1_000,
    success: 'Email updated successfully',
    failure: 'Erorr updating email',
    onSaved: () => trackEvent(AmpEvent.UpdateEmail),
  });
  return (
    <EditorPage>
      <EditableFormField
        label="Email"
        placeholder="Enter a valid email"
        value={email}
        onChangeText={setEmail}
        keyboardType="email-address"
        maxLength={254}
        autoCapitalize="none"
      />
      <Text2 color="muted">Used for notifications; not publicly visible.</Text2>
    </EditorPage>
  );
};

export const EditEmailScreen = buildScreen({ name: 'EditEmail' }, EditEmailScreenContent);
