/*
 * Takes an e-mail address and requests a recovery link for it, then opens the confirmation screen.
 * The field strips outer spaces at each change, so the validity check and the request see the same
 * text. The button stays disabled until the address is valid and shows a loading state while the
 * request runs.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { MobileAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { isEmailValid } from '@/utilities/isEmailValid';
import { OnboardingFormField } from '../onboarding/OnboardingFormField';
import { pageStyles } from '../onboarding/pageStyles';
import { useRequestRecoveryLink } from './useRequestRecoveryLink';

export const RecoveryInitiateScreen = buildScreen<{ email?: string }>(
  { name: 'RecoveryInitiate', avoidKeyboard: true, insetBottom: true },
  ({ route }) => {
    const [email, setEmail] = useState(route.params.email ?? '');
    const { trackEvent } = useAnalytics();
    const { afterWork } = useNavigationMethods();
    const { send, isSending } = useRequestRecoveryLink({
      // The address comes from the request and not from the field, which can still be edited while
      // the request is under way. So the event and the next screen name the address that was
      // really used.
      onSent: recipient => {
        trackEvent(MobileAmpEvent.SubmitRequestRecoveryLink, { email: recipient });
        afterWork(moves => moves.push('RecoveryConfirm', { email: recipient }));
      },
    });

    return (
      <View style={pageStyles.page}>
        <OnboardingFormField
          value={email}
          onChangeText={text => setEmail(text.trim())}
          placeholder="Email"
          autoFocus
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
          keyboardType="email-address"
          maxLength={254}
        />
        <Text2 color="muted">We'll send you an email now to verify it.</Text2>
        <View style={pageStyles.bottom}>
          <ButtonV2
            title="Continue"
            disabled={!isEmailValid(email)}
            loading={isSending}
            onPress={() => send(email)}
          />
        </View>
      </View>
    );
  },
);
