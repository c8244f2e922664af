import { useState } from 'react';
import { View } from 'react-native';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import { useCreateBrimlarkSignedKeyRequest } from '@/api/account/account';
import { useFetchOnboardingState } from '@/api/onboarding/onboardingState';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { Terms } from '@/components/onboarding/Terms';
import { useAdvance } from '@/components/onboarding/useAdvance';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { usePollWhileFocused } from '@/components/onboarding/usePollWhileFocused';
import { useStepAction } from '@/components/onboarding/useStepAction';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen } from '@/components/screen/buildScreen';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { supportEmail } from '@/settings';

const routeName = 'OnboardingBrimlarkSigner';

const useAppKeyStep = () => {
  const { disablePreventBack } = useOnboardingScreen({ title: 'Connect Brimlark' });
  const refreshOnboardingState = useRefreshOnboardingState();
  const pollOnboardingState = useFetchOnboardingState();
  const createRequest = useCreateBrimlarkSignedKeyRequest();
  const navigateAfterWork = useNavigateAfterWork();
  const advance = useAdvance();
  const [hasFailed, setHasFailed] = useState(false);

  const fail = (error: unknown) => {
    disablePreventBack();
    trackError(error);
    setHasFailed(true);
    return false;
  };

  const openApproval = async () => {
    const { token } = (await createRequest()).data.result.signedKeyRequest;
    return navigateAfterWork(({ navigate }) => navigate('SignedKeyRequest', { token }));
  };

  const { run, isBusy } = useStepAction(async () => {
    // The root shows its own error view if this fails.
    const response = await refreshOnboardingState();
    if (response.result.state.hasDelegatedSigner) return advance(routeName, response, 'navigate');
    return openApproval().catch(fail);
  });

  // Also while idle: the user may come back from the approval before its transaction has ended.
  usePollWhileFocused({
    check: () => pollOnboardingState(),
    onResult: response => advance(routeName, response, 'navigate'),
    onFailure: error => isBusy && fail(error),
    wait: 1000,
  });

  return { start: run, isBusy, hasFailed };
};

const Failure = () => {
  const { colors } = useTheme();
  return (
    <StepView>
      <Octicons name="x-circle" size={48} color={colors.textDanger} />
      <Text2 size="xl" weight="semibold" align="center">
        Error creating account
      </Text2>
      <Text2 color="muted" align="center">
        In case this error persists, reach out to
      </Text2>
      <View>
        <Link title={supportEmail} onPress={() => openAddress(`mailto:${supportEmail}`).catch(trackError)} />
      </View>
    </StepView>
  );
};

const OnboardingBrimlarkSignerScreenContent = () => {
  const { start, isBusy, hasFailed } = useAppKeyStep();
  useSyncHeaderDisableCancel(isBusy);
  return (
    <StepPage>
      {hasFailed ? (
        <Failure />
      ) : (
        <Text2 color="muted">
          Brimlark needs an app key to send quibs from your account. This requires an onchain transaction.
        </Text2>
      )}
      <View style={pageStyles.bottom}>
        <ButtonV2 title={hasFailed ? 'Try again' : 'Continue'} loading={isBusy} onPress={start} />
        {!hasFailed && <Terms />}
      </View>
    </StepPage>
  );
};

export const OnboardingBrimlarkSignerScreen = buildScreen(
  { name: routeName, insetBottom: true },
  OnboardingBrimlarkSignerScreenContent,
);
