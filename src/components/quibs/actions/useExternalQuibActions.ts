/*
 * Posts a chosen action for a quib to the API and shows what comes back: a message becomes a
 * toast, a frame is launched, and a failure becomes an error toast. A run goes from `post` to
 * `showResponse`, and `useAsyncAction` wraps it to provide the busy flag. Whether a frame may open
 * is decided when the response arrives, not when the action is pressed, because the user may have
 * moved on by then.
 */
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import type { QuibActionResponse } from '@/api/operations/quibActions';
import { usePostQuibAction } from '@/api/quibs/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useLaunchFrame } from '@/components/miniApps/olderFrames/launchContext';
import { useSheetList } from '@/components/sheets/BottomSheetHost';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { navigationContainer } from '@/routing/navigationActions';
import { useUserAppContext } from '@/state/UserAppContext';

const ofAction = { duration: 5000, placement: 'bottom' } as const;

/**
 * Route names on which an arriving frame is dropped. Renaming one of these routes without changing
 * it here would let frames open there again.
 */
const payingScreens = ['WalletSend', 'WalletSwap'];

/** The action's own error message; other errors would mean nothing to the user. */
const messageOf = (error: unknown) => {
  // Both the reason and a non-empty message are needed; otherwise the general text is used.
  const body = getFirstApiErrorBody(error);
  return body?.reason === 'frame_application_error' && body.message ? body.message : 'Something went wrong';
};

/** The user's installed quib actions, and a function that runs one on the quib. */
export const useExternalQuibActions = ({ quib }: { quib: QuibRecord }) => {
  const { quibActions } = useUserAppContext();
  const postQuibAction = usePostQuibAction();
  const trackQuibReaction = useTrackQuibReaction();
  const { triggerImpactAsync } = useHaptics();
  const toast = useRootToast();
  const { launchFrame } = useLaunchFrame();
  const sheetList = useSheetList();
  const quibHash = quib.hash;
  const quibZun = quib.author.zun;

  /** A frame that comes late would put its button under the finger that confirms a payment. */
  const mayOpenFrame = () =>
    !sheetList?.getSheets().some(({ isClosing }) => !isClosing) &&
    !payingScreens.includes(navigationContainer.getCurrentRoute()?.name ?? '');

  const showResponse = (quibAction: QuibAction, { response }: QuibActionResponse) => {
    // A dropped frame leaves no trace: the code goes on to the type check below and returns
    // without a toast. A sheet that is already closing doesn't count as open.
    if (response?.type === 'frame' && mayOpenFrame()) {
      const { action, octicon: icon, name: title } = quibAction;
      launchFrame({ frame: response.frame, frameUrl: action.postUrl, quibHash, quibZun, icon, title });
    }
    if (response?.type !== 'message') return;
    // Clears earlier toasts first, so that the answer doesn't appear among old ones.
    toast.hideAll();
    toast.show(response.message, {
      ...ofAction,
      type: 'quibAction',
      data: { quibAction, link: response.link },
    });
  };

  const post = async (quibAction: QuibAction) => {
    const { postUrl } = quibAction.action;
    void triggerImpactAsync();
    // Tracked before the request, so actions that fail are counted too.
    trackQuibReaction({ quibHash, type: QuibReactionType.Action, undo: false, quibZun, actionUrl: postUrl });
    try {
      // Showing the response is inside the `try` as well, so an error thrown there also ends in
      // the error toast.
      showResponse(quibAction, await postQuibAction({ quibHash, quibZun, quibActionPostUrl: postUrl }));
    } catch (error) {
      toast.show(messageOf(error), { ...ofAction, type: 'quibActionError', data: { quibAction } });
    }
  };
  // Keyed by quib, so a run on one quib doesn't make another one busy when a row is recycled.
  const { run: takeAction, isBusy: isTakingAction } = useAsyncAction(post, { key: quibHash });

  return { quibActions, takeAction, isTakingAction };
};
