/*
 * Asks the user to sync contacts and handles the answer. Pressing "Connect" requests the
 * permission or opens the settings, stores the resulting permission, and reports to the server
 * that the user was prompted. A toast follows only if access was granted.
 */
import { getPermissionsAsync, requestPermissionsAsync } from 'expo-contacts';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useMarkPromptedFor } from '@/api/app/markPromptedFor';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useContactsPermission } from '@/state/ContactsPermission';
import { syncContactsPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { askOrOpenSettings } from './askOrOpenSettings';
import { GlobalPrompt } from './GlobalPrompt';
import { PromptQuestion } from './PromptQuestion';

const Question = () => {
  const { setPermission } = useContactsPermission();
  const { trackEvent } = useAnalytics();
  const markPromptedFor = useMarkPromptedFor();
  const toast = useRootToast();

  useOnMount(() => trackEvent(MobileAmpEvent.ShowContactsPrompt));

  const connect = async () => {
    trackEvent(MobileAmpEvent.PressConnectContactsPrompt);
    const response = await askOrOpenSettings({ read: getPermissionsAsync, request: requestPermissionsAsync });
    // Stored for a refusal too, so the shared state reflects whatever came back.
    setPermission(response);
    // Not awaited: a failure goes to `trackError` and neither delays the toast nor rejects
    // `connect`.
    markPromptedFor({ promptType: 'user-follows-sync-contacts' }).catch(trackError);
    if (response.granted)
      toast.show('Syncing', { type: 'syncContacts', duration: 5000, placement: 'bottom' });
  };

  return (
    <PromptQuestion
      title="Find your friends"
      text="Find people you know and get more followers by syncing your contacts."
      onDecline={() => trackEvent(MobileAmpEvent.PressNotNowContactsPrompt)}
      accept={{ title: 'Connect', onPress: connect }}
    />
  );
};

export const SyncContactsPrompt = () => {
  const { contactsEnabled } = useContactsPermission();
  // Once contacts are enabled, `isWanted` turns false and the wrapper is told that the question is
  // no longer needed.
  return (
    <GlobalPrompt storageKey={syncContactsPromptKey} isWanted={!contactsEnabled}>
      <Question />
    </GlobalPrompt>
  );
};
