/*
 * Gives the group editor its save action, which compares the form with the group, sends the
 * requests in sequence and then goes back. Name and description travel together in one request,
 * the invite permission in another and the photo in the last.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import {
  useChangePhotoInPlaintextDirectQuibGroup,
  useRenamePlaintextDirectQuibGroup,
  useUpdateDirectQuibGroupPreferences,
} from '@/api/directQuibs/groups';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';

type GroupForm = { name: string; description: string; photoUrl?: string; membersCanInvite: boolean };

/** Saves one setting after the other. A failure keeps what was saved before it, and the screen. */
export const useSaveGroup = (
  group: DirectQuibConversation,
  { name, description, photoUrl, membersCanInvite }: GroupForm,
) => {
  const { conversationId, groupPreferences } = group;
  const { zun } = useCurrentUser_UNSAFE();
  const rename = useRenamePlaintextDirectQuibGroup();
  const updatePreferences = useUpdateDirectQuibGroupPreferences();
  const changePhoto = useChangePhotoInPlaintextDirectQuibGroup();
  const navigateAfterWork = useNavigateAfterWork();
  const onError = useFailureToast();
  return useAsyncAction(
    async () => {
      if (name !== group.name || description !== group.description)
        await rename({ zun, conversationId, name, description });
      // The double negation makes an unset preference equal to false, so choosing 'admins' in a
      // group that never set it sends nothing.
      if (membersCanInvite !== !!groupPreferences?.membersCanInvite) {
        // The request carries both preferences, so the one this form doesn't edit is passed along
        // as the group has it, or false when unset.
        const periodicallyValidateMemberships = groupPreferences?.periodicallyValidateMemberships ?? false;
        await updatePreferences({ conversationId, membersCanInvite, periodicallyValidateMemberships });
      }
      await changePhoto({ zun, conversationId, photoUrl });
      // The result reaches staysBusyIf: after leaving, the button stays busy, so it can't be
      // pressed again while the screen goes away.
      return navigateAfterWork(({ goBack }) => goBack());
    },
    { onError, staysBusyIf: hasLeft => hasLeft },
  );
};
