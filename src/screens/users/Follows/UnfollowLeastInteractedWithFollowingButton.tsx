/*
 * Asks for confirmation, then runs the bulk unfollow for the signed-in user. A failure of the
 * action goes to the toast handler given as `onError`.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useUnfollowLeastInteractedWithFollowing } from '@/api/users/follows';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';

const title = 'Unfollow all';

export const UnfollowLeastInteractedWithFollowingButton = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const { run: unfollowAll, isBusy } = useAsyncAction(useUnfollowLeastInteractedWithFollowing(), {
    onError: useFailureToast(),
  });
  const askToUnfollow = async () => {
    const message = 'Changes may take a few minutes to be reflected.';
    // Declining the prompt ends here without a request. `isBusy` belongs to `unfollowAll`, so the
    // time the prompt is open doesn't count as loading.
    if (await askToConfirm({ title, message, confirm: 'OK' })) await unfollowAll({ zun });
  };
  return (
    <ButtonV2
      title={title}
      variant="secondary"
      height="xs"
      xPadding="sm"
      loading={isBusy}
      onPress={askToUnfollow}
    />
  );
};
