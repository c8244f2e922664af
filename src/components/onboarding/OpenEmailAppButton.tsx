import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useRootToast } from '@/components/toasts/useRootToast';
import { openMailApp } from '@/platform/openMailApp';

export const OpenEmailAppButton = () => {
  const toast = useRootToast();
  const openInbox = async () => {
    if (!(await openMailApp())) toast.show('No email app found', { id: 'open-email-app', type: 'danger' });
  };
  return <ButtonV2 title="Open email app" onPress={openInbox} />;
};
