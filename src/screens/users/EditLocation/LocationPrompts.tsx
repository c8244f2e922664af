/*
 * Shows a switch for location prompts, with an explanation below it. The switch combines two
 * things: the stored choice of the user and the location permission of the device. Changing it
 * stores the choice and tracks it, unless the permission is denied, in which case the user is sent
 * to the settings by an alert.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { Divider } from '@/components/glyphs/Divider';
import { Text2 } from '@/components/text/Text2';
import { showAlert } from '@/platform/showAlert';
import { useLocationPermission } from '@/state/LocationPermission';

const title = 'Enable location prompts';

/** The opt-in to being asked for a new location after travelling. */
export const LocationPrompts = () => {
  // The switch is on only if the choice is stored and the permission is granted. A stored choice
  // therefore shows as off once the permission is withdrawn.
  const { permission, locationEnabled, saveLocationEnabled } = useLocationPermission();
  const { trackEvent } = useAnalytics();

  // A permission that is neither granted nor denied passes the check below. The choice is then
  // stored as true, but the switch still shows off until the permission is granted.
  const change = (isOn: boolean) => {
    if (permission === 'denied') {
      showAlert(
        'Location permission required',
        'In order to enable this feature, you need to enable Location access in your settings.',
      );
      // Stores false whatever was asked for, so no opt-in is left behind that would take effect
      // when the permission is granted later. No event is tracked on this path.
      saveLocationEnabled(false);
      return;
    }
    trackEvent(
      isOn ? MobileAmpEvent.EnabledLocationPromptOnSettings : MobileAmpEvent.DisabledLocationPromptOnSettings,
    );
    saveLocationEnabled(isOn);
  };

  return (
    <>
      <Divider />
      <SwitchRow label={title} value={locationEnabled && permission === 'granted'} onChange={change}>
        <Text2 accessibilityRole="header" size="lg" color="muted">
          {title}
        </Text2>
      </SwitchRow>
      <Text2 color="muted">
        By granting Brimlark access to your location in-app, we will prompt you to update your location
        whenever you've moved 100+ miles from your last known location.
      </Text2>
      <Text2 color="muted">
        We don't track location history and sharing location updates are always opt-in.
      </Text2>
    </>
  );
};
