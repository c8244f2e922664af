import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  useCreatePlaintextDirectQuibGroupInvite,
  useInvalidatePlaintextDirectQuibGroupInvite,
} from '@/api/directQuibs/groups';
import type { DirectQuibGroupInviteRecord } from '@/api/records/DirectQuibGroupInvite';
import { useCopyText } from '@/components/buttons/useCopyText';
import { inviteLinkOf } from '@/components/directQuibs/groups/inviteLink';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';

/** Without a code, issues a new link. Resolves once the cached invite has been reloaded. */
export const useSaveInvite = (conversationId: string) => {
  const { zun } = useCurrentUser_UNSAFE();
  const createInvite = useCreatePlaintextDirectQuibGroupInvite();
  const invalidateInvite = useInvalidatePlaintextDirectQuibGroupInvite();
  return async (invite: Pick<DirectQuibGroupInviteRecord, 'inviteCode' | 'criteria'> = {}) => {
    await createInvite({ zun, conversationId, ...invite });
    await invalidateInvite({ zun, conversationId });
  };
};

/** Opens the link's settings, and first creates the link if the group has none. */
export const useOpenInviteLink = (conversationId: string, inviteCode: string | undefined) => {
  const saveInvite = useSaveInvite(conversationId);
  const navigateAfterWork = useNavigateAfterWork();
  const onError = useFailureToast();
  return useAsyncAction(
    async () => {
      if (!inviteCode) await saveInvite();
      await navigateAfterWork(({ push }) => push('DirectQuibsGroupInviteLink', { conversationId }));
    },
    { onError },
  );
};

/** Resolves to whether the clipboard took the link. */
export const useCopyInviteLink = (inviteCode: string | undefined) => {
  const { copy } = useCopyText({ text: inviteLinkOf(inviteCode) });
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  return async () => {
    if (!(await copy())) return false;
    trackEvent(MobileAmpEvent.PressDirectQuibsInviteCopyLink);
    toast.show('Copied link to clipboard', { placement: 'bottom' });
    return true;
  };
};
