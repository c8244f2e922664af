/*
 * Puts the app's own question before the permission request. The outer component decides from the
 * permission state whether the prompt is wanted; the question inside runs the request and passes
 * the response back through the same hook. Analytics events record the answer along the way.
 */
import { getPermissionsAsync, requestPermissionsAsync } from 'expo-notifications';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePushNotificationPermission } from '@/state/PushNotificationPermission';
import { enablePushNotificationsPromptInfoKey } from '@/storage/promptKeys';
import { askOrOpenSettings } from './askOrOpenSettings';
import { GlobalPrompt } from './GlobalPrompt';
import { PromptQuestion } from './PromptQuestion';

const Question = () => {
  const { setPermission } = usePushNotificationPermission();
  const { trackEvent } = useAnalytics();

  const turnOn = async () => {
    trackEvent(MobileAmpEvent.ClickTurnOnPushNotificationsPrompt);
    const response = await askOrOpenSettings({ read: getPermissionsAsync, request: requestPermissionsAsync });
    setPermission(response);
    // Comes on top of the click event above, so a user who taps "Turn on" and then refuses counts
    // in both.
    if (!response.granted) trackEvent(MobileAmpEvent.ClickTurnOnButNotGrantedPushNotificationsPrompt);
  };

  return (
    <PromptQuestion
      title="Turn on notifications"
      text="Know when someone sends you a message or replies to you."
      onDecline={() => trackEvent(MobileAmpEvent.ClickNotNowPushNotificationsPrompt)}
      accept={{ title: 'Turn on', onPress: turnOn }}
    />
  );
};

/**
 * Being wanted isn't enough: `GlobalPrompt` also waits until this storage key is the active one.
 */
export const EnablePushNotificationsPrompt = () => {
  const { pushNotificationsEnabled } = usePushNotificationPermission();
  return (
    <GlobalPrompt storageKey={enablePushNotificationsPromptInfoKey} isWanted={!pushNotificationsEnabled}>
      <Question />
    </GlobalPrompt>
  );
};
