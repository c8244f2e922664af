/*
 * Fills the shared Nudge component with the texts, analytics events and functions of the
 * notifications step. The permission request and the marking function are only handed over here;
 * Nudge decides when to call them.
 */
import { requestPermissionsAsync } from 'expo-notifications';
import { MobileAmpEvent } from '@/analytics/events';
import { useMarkNudgedForPushNotifications } from '@/api/onboarding/signUpSteps';
import { NotificationsNudge } from '@/components/onboarding/illustrations';
import { Nudge } from '@/components/onboarding/Nudge';
import { buildScreen } from '@/components/screen/buildScreen';

const events = {
  skipped: MobileAmpEvent.SkippedPushNotificationsOnOnboarding,
  granted: MobileAmpEvent.EnabledPushNotificationsOnOnboarding,
  refused: MobileAmpEvent.DisabledPushNotificationsOnOnboarding,
};

/**
 * The marking function comes from a hook, so that call has to stay unconditional even though it
 * sits among the props. The arrow around requestPermissionsAsync keeps arguments passed by Nudge
 * from being taken as its options.
 */
const OnboardingPushNotificationsNudgeScreenContent = () => (
  <Nudge
    routeName="OnboardingPushNotificationsNudge"
    title="Notifications"
    step="notifications_nudge"
    illustration={<NotificationsNudge />}
    heading="Get notified"
    text="Know when someone sends you a message or replies to you."
    accept="Turn on notifications"
    request={() => requestPermissionsAsync()}
    markNudged={useMarkNudgedForPushNotifications()}
    events={events}
  />
);

export const OnboardingPushNotificationsNudgeScreen = buildScreen(
  { name: 'OnboardingPushNotificationsNudge', avoidKeyboard: true, insetBottom: true },
  OnboardingPushNotificationsNudgeScreenContent,
);
