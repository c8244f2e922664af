/*
 * Lays out the notification settings page: a grouping mode, the push, in-app and email switches,
 * and a row leading to the email editor. Each switch keeps its value through its own call of
 * usePreference, so the sections share no state with one another. A change goes to usePreference
 * first, and only a successful save triggers the analytics event and, for the mode, the refresh of
 * the user context. The push section has a step in front of its switches: they appear only once
 * the system permission is granted.
 */
import { requestPermissionsAsync } from 'expo-notifications';
import { useOnboardingState } from '@/account/onboardingState';
import { MobileAmpEvent, SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useInvalidateUserAppContext } from '@/api/app/userAppContext';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { StaticFormField } from '@/components/fields/StaticFormField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { pushService } from '@/platform/pushService';
import { openBrimlarkSettings } from '@/routing/urls';
import { usePush } from '@/routing/useNavigationMethods';
import { usePushNotificationPermission } from '@/state/PushNotificationPermission';
import { SettingSwitch, SettingsHeading, SettingsPage } from '../settingsLayout';
import { usePreference } from '../usePreference';
import type { SwitchFamily } from './notificationSwitches';
import { emailSwitches, inAppSwitches, pushSwitches } from './notificationSwitches';

const NotificationsModeSetting = () => {
  const { trackEvent } = useAnalytics();
  const invalidateUserAppContext = useInvalidateUserAppContext();
  // The switch is a yes-or-no view of a text preference: on stores 'priority', off stores 'all'.
  // An account with nothing stored falls back to 'all', so its switch starts off.
  const [mode, setMode] = usePreference('notificationsGrouping', 'all', {
    // This waits for the save because a context fetched earlier could still carry the tabs of the
    // previous mode.
    onSaved: saved => {
      // The context carries the notification tabs.
      void invalidateUserAppContext();
      trackEvent(SharedAmpEvent.SetSettingNotificationsGrouping, { value: saved === 'priority' });
    },
  });
  return (
    <>
      <SettingsHeading title="Notifications mode" />
      <SettingSwitch
        title="Use Priority mode"
        text="Separate unimportant notifications"
        value={mode === 'priority'}
        onChange={isOn => setMode(isOn ? 'priority' : 'all')}
      />
    </>
  );
};

const PreferenceSwitch = ({
  family,
  row: [type, title, text],
}: {
  family: SwitchFamily;
  row: SwitchFamily['rows'][number];
}) => {
  const { trackEvent } = useAnalytics();
  // The type serves as both the preference field and the event property. Turning on 'pushFollows'
  // saves { pushFollows: true } and, once that succeeds, sends family.on with type 'pushFollows'.
  // A preference that was never stored shows as off.
  const [value, setValue] = usePreference(type, false, {
    onSaved: isOn => trackEvent(isOn ? family.on : family.off, { type }),
    wrapError: family.wrapError,
  });
  return <SettingSwitch title={title} text={text} value={value} onChange={setValue} />;
};

/**
 * The preference field is the key, so a field may appear only once in a family.
 */
const GranularSection = ({ family }: { family: SwitchFamily }) =>
  family.rows.map(row => <PreferenceSwitch key={row[0]} family={family} row={row} />);

const PushNotificationsSection = () => {
  const { permission, pushNotificationsEnabled, setPermission } = usePushNotificationPermission();
  const { trackEvent } = useAnalytics();
  const toast = useToast();
  // The event goes out before the system prompt, so it counts the tap whatever the answer is. The
  // response is stored even when it is a refusal: if it can't be asked again, the switch gives way
  // to the Open Settings button.
  const ask = useAsyncAction(async () => {
    trackEvent(MobileAmpEvent.EnabledPushNotificationsOnSettings);
    const response = await requestPermissionsAsync();
    if (response.granted) toast.show('Enabled push notifications');
    setPermission(response);
  });
  // The permission is not known yet, so there is nothing to offer. This return must stay below the
  // hooks, which have to run in the same order on each render.
  if (!permission) return null;
  const title = 'Push notifications';
  // Both flags must hold before the push switches show. Otherwise canAskAgain decides: true gives
  // a single switch, fixed at off, that opens the system prompt, and false gives the button to the
  // system settings.
  const isGranted = pushNotificationsEnabled && permission.granted;
  return (
    <>
      {!isGranted && permission.canAskAgain ? (
        <SwitchRow label={title} value={false} onChange={() => ask.run()}>
          <SettingsHeading title={title} />
        </SwitchRow>
      ) : (
        <SettingsHeading title={title} />
      )}
      {isGranted && <GranularSection family={pushSwitches} />}
      {!isGranted && !permission.canAskAgain && (
        <>
          <Text2 color="muted">Brimlark push notifications are disabled in system settings.</Text2>
          <ButtonV2
            title="Open Settings"
            variant="secondary"
            height="sm"
            width={140}
            onPress={() => openBrimlarkSettings().catch(trackError)}
          />
        </>
      )}
      <Divider marginVertical="slim" />
    </>
  );
};

const EmailSection = () => {
  const email = useOnboardingState().result.state.email;
  const push = usePush();
  return (
    <>
      <SettingsHeading title="Email address" />
      <Text2 color="muted">Used for occasional notifications and not visible to others.</Text2>
      <StaticFormField
        label="Email"
        value={email}
        placeholder="You haven't provided an email yet"
        onPress={() => push('EditEmail')}
      />
    </>
  );
};

/**
 * Without push support the push section is never mounted, so its permission hook doesn't run
 * either.
 */
const NotificationSettingsScreenContent = () => (
  <SettingsPage>
    <NotificationsModeSetting />
    <Divider marginVertical="slim" />
    {pushService.isSupported && <PushNotificationsSection />}
    <SettingsHeading title="In-app notifications" />
    <GranularSection family={inAppSwitches} />
    <Divider marginVertical="slim" />
    <SettingsHeading title="Email notifications" />
    <GranularSection family={emailSwitches} />
    <Divider marginVertical="slim" />
    <EmailSection />
  </SettingsPage>
);

export const NotificationSettingsScreen = buildScreen(
  { name: 'NotificationSettings' },
  NotificationSettingsScreenContent,
);
