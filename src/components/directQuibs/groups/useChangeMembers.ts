/*
 * Wraps the membership request so that callers name only the action and the people, and offers a
 * matching error handler for additions.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useChangeMemberInPlaintextDirectQuibGroup } from '@/api/directQuibs/members';
import type { DirectQuibMembershipAction } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';

/** Changes a group's members in the viewer's name. */
export const useChangeMembers = (conversationId: string) => {
  const { zun, displayName, username } = useCurrentUser_UNSAFE();
  const changeMember = useChangeMemberInPlaintextDirectQuibGroup();
  // The promise is returned without handling errors, so the caller decides what a failure shows.
  // `inviteCode` is optional and stays undefined when people are simply picked.
  return (action: DirectQuibMembershipAction, participants: UserRecord[], inviteCode?: string) =>
    changeMember({
      senderContext: { zun, displayName, username },
      conversationId,
      action,
      participants,
      inviteCode,
    });
};

/**
 * Reports the error and shows a toast. It is meant to be passed on as an `onError` callback.
 */
export const useFailedToAddToast = () => {
  const toast = useRootToast();
  return (error: unknown) => {
    trackError(error);
    toast.show('Failed to add users.', { type: 'danger', placement: 'bottom' });
  };
};
