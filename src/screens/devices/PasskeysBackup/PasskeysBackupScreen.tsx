/*
 * Runs the onboarding step that backs up the recovery phrase in a passkey. The first view has a
 * single Continue button, and skipping is offered only after a backup has failed. Both ways on end
 * in the same advance call with an onboarding state: a successful backup brings that state along,
 * while skipping has to fetch it. The two actions disable each other's buttons, so they can't both
 * move the user on.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useOnboardingStateError } from '@/account/OnboardingStateError';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { fetchOnboardingStateAndAuthToken, useStoreOnboardingState } from '@/api/onboarding/onboardingState';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { PersonWithKey } from '@/components/onboarding/illustrations';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useStepAction } from '@/components/onboarding/useStepAction';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { passkeysLearnMoreUrl } from '@/settings';
import { useOnMount } from '@/utilities/hooks';
import { InlineLink } from '../InlineLink';
import { useBackUpInPasskey } from './useBackUpInPasskey';

/**
 * Does without the response a backup would have given: it signs in with the wallet's signMessage,
 * stores the fetched state and then advances.
 */
const useSkip = () => {
  const { apiClient } = useVellomireApiClient();
  const { signMessage } = useWallet();
  const { setError } = useOnboardingStateError();
  const storeOnboardingState = useStoreOnboardingState();
  const { trackEvent } = useAnalytics();
  const advance = useAdvance();
  const toast = useRootToast();

  return useStepAction(
    async () => {
      // Recorded first, so the choice to skip counts even if the request fails.
      trackEvent(AmpEvent.PasskeysEnrollPromptDismissed);
      const response = await fetchOnboardingStateAndAuthToken(apiClient, { signMessage });
      // Stored before advancing, so the next step can already read it. If the fetch rejects,
      // nothing is stored and the user stays here.
      storeOnboardingState(response);
      return advance('PasskeysBackup', response, 'push');
    },
    {
      onError: error => {
        // The error goes three ways: to tracking, to a toast for the user, and to the shared
        // onboarding error state.
        trackError(error);
        toast.show('Could not initialize onboarding state', { type: 'danger' });
        setError(error);
      },
    },
  );
};

/**
 * The alert role lets screen readers treat the box as an alert, as it appears without the user
 * moving to it.
 */
const Failure = () => {
  const { colors } = useTheme();
  return (
    <View accessibilityRole="alert" style={[styles.failure, { borderColor: colors.textDanger }]}>
      <Text2 weight="semibold" color="danger">
        Passkey backup failed
      </Text2>
      <Text2 size="sm" color="danger">
        You can try again or manually backup your recovery phrase later in account settings.
      </Text2>
    </View>
  );
};

const PasskeysBackupStartScreen = () => {
  const backUp = useBackUpInPasskey();
  const { trackEvent } = useAnalytics();
  const advance = useAdvance();
  const skip = useSkip();
  // Goes from false to true and isn't reset, so the failure box and the skip button stay in view
  // during later attempts.
  const [hasFailed, setHasFailed] = useState(false);
  // Tied to the mount, so a retry, which only renders again, doesn't count as another showing of
  // the prompt.
  useOnMount(() => trackEvent(AmpEvent.PasskeysEnrollPromptShown, { trigger: 'onboarding' }));

  const attempt = useStepAction(
    async () => {
      const { isBackedUp, response } = await backUp();
      // A backup that ends with isBackedUp false brings up the failure box and the skip button,
      // and changes "Continue" to "Try again".
      if (!isBackedUp) setHasFailed(true);
      // Yields false after a failed backup, and advance isn't called. Otherwise it passes on what
      // advance returns, as the skip action does.
      return isBackedUp && advance('PasskeysBackup', response, 'push');
    },
    { onError: () => {} },
  );

  // The skip button is disabled during either action. The main button shows a loading state for
  // its own attempt and is disabled while a skip is running.
  return (
    <StepPage>
      <StepView>
        <PersonWithKey />
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          Secure with Passkey
        </Text2>
        <Text2 color="muted" align="center">
          Backup your account so that you never lose access.{' '}
          <InlineLink title="Learn more" url={passkeysLearnMoreUrl} />.
        </Text2>
      </StepView>
      <View style={pageStyles.bottom}>
        {hasFailed && (
          <>
            <Failure />
            <ButtonV2
              title="Skip and backup later"
              variant="tertiary"
              disabled={attempt.isBusy || skip.isBusy}
              onPress={skip.run}
            />
          </>
        )}
        <ButtonV2
          title={hasFailed ? 'Try again' : 'Continue'}
          loading={attempt.isBusy}
          disabled={skip.isBusy}
          onPress={attempt.run}
        />
      </View>
    </StepPage>
  );
};

/**
 * The same name, 'PasskeysBackup', is what both actions pass to advance as the step being left.
 */
export const PasskeysBackupScreen = buildScreen(
  { name: 'PasskeysBackup', insetBottom: true },
  PasskeysBackupStartScreen,
);

/**
 * The border colour isn't set here because it comes from the theme, which is known only at render
 * time.
 */
const styles = StyleSheet.create({
  failure: { gap: sizes.s1, padding: sizes.s3, borderRadius: 12, borderWidth: 1 },
});
