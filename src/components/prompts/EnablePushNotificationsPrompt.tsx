import { getPermissionsAsync, requestPermissionsAsync } from 'expo-notifications';
import { MobileAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { usePushNotificationPermission } from '@/app/contexts/PushNotificationPermission';
import { trackError } from '@/app/errors/trackError';
import { usePromptSheet } from '@/components/sheets/CurrentSheet';
import { enablePushNotificationsPromptInfoKey } from '@/storage/keys';
import { askOrOpenSettings } from './askOrOpenSettings';
import { GlobalPrompt } from './GlobalPrompt';
import { PromptQuestion } from './PromptQuestion';

const Question = () => {
  const { setPermission } = usePushNotificationPermission();
  const { forceClose } = usePromptSheet();
  const { trackEvent } = useAnalytics();

  const decline = () => {
    trackEvent(MobileAmpEvent.ClickNotNowPushNotificationsPrompt);
    forceClose();
  };

  const turnOn = async () => {
    trackEvent(MobileAmpEvent.ClickTurnOnPushNotificationsPrompt);
    try {
      const answer = await askOrOpenSettings({ read: getPermissionsAsync, request: requestPermissionsAsync });
      setPermission(answer);
      if (!answer.granted) trackEvent(MobileAmpEvent.ClickTurnOnButNotGrantedPushNotificationsPrompt);
    } catch (error) {
      trackError(error);
    }
    forceClose();
  };

  return (
    <PromptQuestion
      title="Turn on notifications"
      text="Know when someone sends you a message or replies to you."
      decline={{ title: 'Not now', onPress: decline }}
      accept={{ title: 'Turn on', onPress: turnOn }}
    />
  );
};

export const EnablePushNotificationsPrompt = () => {
  const { pushNotificationsEnabled } = usePushNotificationPermission();
  return (
    <GlobalPrompt storageKey={enablePushNotificationsPromptInfoKey} isWanted={!pushNotificationsEnabled}>
      <Question />
    </GlobalPrompt>
  );
};
