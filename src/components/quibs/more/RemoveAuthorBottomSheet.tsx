/*
 * Asks for confirmation and then removes a quib's author from the channel. The member is removed
 * on the server first; only when that succeeds are the author's quibs taken out of the feeds, so a
 * failure leaves the feeds as they were. Both outcomes end in a toast.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useRemoveChannelMember } from '@/api/channels/channelModeration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRemoveUserFromAllFeeds } from '@/api/users/visibility';
import { ConfirmRemoveMemberBottomSheet } from '@/components/channels/removalConfirmations';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { useRootToast } from '@/components/toasts/useRootToast';
import { resolveUsername } from '@/utilities/userNames';

type Removal = { author: QuibRecord['author']; channelKey: string };

const Confirmation = ({ author, channelKey }: Removal) => {
  const { zun: actorZun } = useCurrentUser_UNSAFE();
  const removeMember = useRemoveChannelMember();
  const removeFromFeeds = useRemoveUserFromAllFeeds();
  const toast = useRootToast();
  // The failure handler is the second argument of then, so it covers only the removal itself. It
  // also absorbs the rejection, which means the confirmation sheet sees a resolved promise either
  // way.
  const remove = () =>
    removeMember({ channelKey, removeZun: author.zun, actorZun }).then(
      () => {
        removeFromFeeds({ zun: author.zun });
        toast.show('User removed', { placement: 'top' });
      },
      () => toast.show('Failed to remove user', { type: 'danger', placement: 'top' }),
    );
  return <ConfirmRemoveMemberBottomSheet username={resolveUsername(author)} onConfirm={remove} />;
};

/** Removes a quib's author from its channel, after confirmation. */
export const RemoveAuthorBottomSheet = ({ onDismiss, ...removal }: Removal & { onDismiss: () => void }) => (
  <AutoDisplayingBottomSheetModal name="confirmRemoveMember" onDismiss={onDismiss}>
    <Confirmation {...removal} />
  </AutoDisplayingBottomSheetModal>
);
