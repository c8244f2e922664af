import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import type { RouteName } from '@/routing/routes';
import { pageStyles } from './pageStyles';
import { StepPage } from './StepPage';
import { StepView } from './StepView';
import { useFinishStep } from './useFinishStep';
import { useOnboardingScreen } from './useOnboardingScreen';
import { useSyncHeaderDisableCancel } from './useSyncHeaderDisableCancel';

type NudgeProps = {
  routeName: RouteName;
  title: string;
  /** The step's name in error reports. */
  step: string;
  illustration: ReactNode;
  heading: string;
  text: string;
  note?: ReactNode;
  accept: string;
  request: () => Promise<{ granted: boolean }>;
  /** Tells the backend that the user has been asked. */
  markNudged: () => Promise<unknown>;
  events: { skipped: string; granted: string; refused: string };
};

/** A step that requests a device permission once. Sign-up continues whether or not it is granted. */
export const Nudge = ({ routeName, title, step, request, markNudged, events, ...view }: NudgeProps) => {
  useOnboardingScreen({ title });
  const { trackEvent } = useAnalytics();
  const options = { routeName, step, failure: 'There was a problem storing your preference' };
  const decline = useFinishStep(options);
  const accept = useFinishStep(options);
  useSyncHeaderDisableCancel(accept.isBusy);

  const ask = async () => {
    const asked = request().then(({ granted }) => trackEvent(granted ? events.granted : events.refused));
    await asked.catch(() => {});
    await markNudged();
    await asked;
  };

  return (
    <StepPage>
      <StepView>
        {view.illustration}
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          {view.heading}
        </Text2>
        <Text2 color="muted" align="center">
          {view.text}
        </Text2>
      </StepView>
      <View style={pageStyles.bottom}>
        {view.note}
        <ButtonV2
          title="Not now"
          variant="tertiary"
          disabled={accept.isBusy}
          loading={decline.isBusy}
          onPress={() => {
            trackEvent(events.skipped);
            return decline.finish(markNudged);
          }}
        />
        <ButtonV2
          title={view.accept}
          disabled={decline.isBusy}
          loading={accept.isBusy}
          onPress={() => accept.finish(ask)}
        />
      </View>
    </StepPage>
  );
};
