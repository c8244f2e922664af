/*
 * Holds the two submits for choosing members: one creates a group, adds its photo and opens the
 * conversation, the other asks for consent, adds people and goes back. Both wrap their requests in
 * useAsyncAction, which gives the header button its `run` and `isBusy`. Navigation comes last in
 * each, so a failed request keeps the user on the screen.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  useChangePhotoInPlaintextDirectQuibGroup,
  useCreatePlaintextDirectQuibGroup,
} from '@/api/directQuibs/groups';
import type { UserRecord } from '@/api/records/UserRecord';
import { useChangeMembers, useFailedToAddToast } from '@/components/directQuibs/groups/useChangeMembers';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';

const noGroup =
  'data was null: PlaintextDirectQuibsCreateConversationAddMembersScreen:createPlaintextDirectQuibGroup';

export const useCreateGroup = ({
  members,
  name,
  photoUrl,
}: {
  members: UserRecord[];
  name: string;
  photoUrl?: string;
}) => {
  const { zun } = useCurrentUser_UNSAFE();
  const createGroup = useCreatePlaintextDirectQuibGroup();
  const changePhoto = useChangePhotoInPlaintextDirectQuibGroup();
  const navigateAfterWork = useNavigateAfterWork();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const onError = useFailureToast();

  // The group exists by now, so the screen must not stay open for a second "Create".
  const reportPhoto = (error: unknown) => {
    trackError(error);
    toast.show('Failed to upload image', { type: 'danger' });
  };
  // `staysBusyIf` holds after each success, so the button doesn't become ready again while the
  // screen is being replaced.
  return useAsyncAction(
    async () => {
      const response = await createGroup({ zun, name, participantZuns: members.map(member => member.zun) });
      const conversationId = response?.result?.conversationId;
      // Without an id there is nothing to attach a photo to or to open, so this case takes the
      // same path as a failed request.
      if (!conversationId) throw new Error(noGroup);
      // Needs the id of the new group, so it can't run alongside the creation. Its own catch keeps
      // a photo error away from `onError`, and the conversation still opens.
      if (photoUrl) await changePhoto({ zun, conversationId, photoUrl }).catch(reportPhoto);
      // Adds one for the creator: three chosen people give 4. `with_image` says that a photo was
      // chosen, even if attaching it failed.
      trackEvent(AmpEvent.CreateGroupDirectQuibs, {
        participant_count: members.length + 1,
        with_image: !!photoUrl,
      });
      // `replace` rather than a push, so that going back from the conversation doesn't lead to the
      // filled-in form.
      await navigateAfterWork(({ replace }) =>
        replace('PlaintextDirectQuibsConversation', {
          conversationId,
          counterParty: members[0],
          create: false,
        }),
      );
    },
    { onError, staysBusyIf: () => true },
  );
};

export const useInviteMembers = (conversationId: string, members: UserRecord[]) => {
  const changeMembers = useChangeMembers(conversationId);
  const navigateAfterWork = useNavigateAfterWork();
  const { trackEvent } = useAnalytics();
  const onError = useFailedToAddToast();
  // The result of the navigation is handed to `staysBusyIf`, so the action stays busy only if the
  // screen was really left.
  const invite = useAsyncAction(
    async () => {
      // Tracked before the request, so it counts attempts, whereas the event for a new group waits
      // until the group exists.
      trackEvent(AmpEvent.AddMemberDirectQuibsGroup, { new_member_count: members.length });
      await changeMembers('add', members);
      // Back to the conversation, past its details.
      return navigateAfterWork(({ pop }) => pop(2));
    },
    { onError, staysBusyIf: hasLeft => hasLeft },
  );
  const title = `Are you sure you want to invite ${members.length} ${members.length === 1 ? 'member' : 'members'}?`;
  return {
    isBusy: invite.isBusy,
    // Without consent `&&` stops here and no invitation is sent. `isBusy` covers the invitation
    // only, not the time in which the question is open.
    run: async () => (await askToConfirm({ title, confirm: 'Invite' })) && invite.run(),
  };
};
