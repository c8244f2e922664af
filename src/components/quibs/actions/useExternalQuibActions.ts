import { useState } from 'react';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { usePostQuibAction } from '@/api/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { QuibReactionType, useTrackQuibReaction } from '@/app/analytics/quibTracking';
import { useUserAppContext } from '@/app/contexts/UserAppContext';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useRootToast } from '@/components/toasts/useRootToast';

const toastDuration = 5000;

/** A service's own words for what went wrong; other failures mean nothing to the user. */
const messageOf = (error: unknown) => {
  const body = getFirstApiErrorBody(error);
  return body?.reason === 'frame_application_error' && body.message ? body.message : 'Something went wrong';
};

/** The services that the user has installed, and how to let one work on a quib. */
export const useExternalQuibActions = ({ quib }: { quib: QuibRecord }) => {
  const { quibActions } = useUserAppContext();
  const postQuibAction = usePostQuibAction();
  const trackQuibReaction = useTrackQuibReaction();
  const { triggerImpactAsync } = useHaptics();
  const toast = useRootToast();
  const [isTakingAction, setIsTakingAction] = useState(false);

  const takeAction = async (quibAction: QuibAction) => {
    if (isTakingAction) return;
    const { hash: quibHash, author } = quib;
    const quibZun = author.zun;
    const { postUrl } = quibAction.action;
    setIsTakingAction(true);
    void triggerImpactAsync();
    trackQuibReaction({ quibHash, type: QuibReactionType.Action, undo: false, quibZun, actionUrl: postUrl });
    try {
      const { response } = await postQuibAction({ quibHash, quibZun, quibActionPostUrl: postUrl });
      if (response?.type === 'message') {
        toast.hideAll();
        toast.show(response.message, {
          type: 'quibAction',
          duration: toastDuration,
          placement: 'bottom',
          data: { quibAction, link: response.link },
        });
      }
    } catch (error) {
      toast.show(messageOf(error), {
        type: 'quibActionError',
        duration: toastDuration,
        placement: 'bottom',
        data: { quibAction },
      });
    } finally {
      setIsTakingAction(false);
    }
  };

  return { quibActions, takeAction, isTakingAction };
};
