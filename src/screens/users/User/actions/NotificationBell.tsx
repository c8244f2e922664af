/*
 * Draws a bell whose state comes from the user's viewer context. A press sends the request for the
 * opposite state, tracks the click and reports the outcome in a toast. No state is kept here: the
 * icon and label change when a new user record is passed in.
 */
import { StyleSheet, View } from 'react-native';
import { AmpEvent, AmpEventsUsernameFallback } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useDisableLinkNotifications, useEnableLinkNotifications } from '@/api/users/visibility';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { HeaderAction } from './HeaderAction';

/** Turns notifications of a user's quibs on and off. */
export const NotificationBell = ({ user: { zun, username, viewerContext } }: { user: UserRecord }) => {
  const { colors } = useTheme();
  const enable = useEnableLinkNotifications();
  const disable = useDisableLinkNotifications();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  // A missing viewer context counts as off.
  const isOn = !!viewerContext?.enableNotifications;

  const toggle = async () => {
    // The request is started first and awaited after the tracking call, so the click is tracked
    // whatever the outcome. `enabled` holds the state asked for.
    const request = (isOn ? disable : enable)({ targetZun: zun });
    trackEvent(AmpEvent.ClickUserQuibNotification, {
      enabled: !isOn,
      username: username ?? AmpEventsUsernameFallback,
    });
    // A rejected request goes to `trackError`, while an answer with `success` false leads to the
    // failure toast without being tracked.
    const hasWorked = await request.then(({ result }) => result.success).catch(trackError);
    // `isOn` is still the value from before the press, so true means that notifications were just
    // disabled.
    if (hasWorked) toast.show(isOn ? 'Disabled notifications' : 'Enabled notifications');
    else toast.show('Failed, please try again', { type: 'danger', placement: 'top' });
  };

  return (
    <HeaderAction label={isOn ? 'Disable notifications' : 'Enable notifications'} withHaptic onPress={toggle}>
      <Octicons name={isOn ? 'bell-fill' : 'bell'} size={18} />
      <View style={[styles.badge, { backgroundColor: colors.bgNavBar }]}>
        <Octicons name={isOn ? 'check' : 'plus'} size={8} />
      </View>
    </HeaderAction>
  );
};

/**
 * The badge lies over the bell's corner, and its navigation bar colour hides the part of the bell
 * beneath. A radius of half its width makes it round.
 */
const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: 3,
    right: 4,
    width: 12,
    height: 12,
    borderRadius: 6,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
