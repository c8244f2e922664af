/*
 * Limits or restores the visibility of a quib's author. Limiting is handed to muteUser, with a
 * flag choosing between mute and block, while lifting sends one request that serves both. The two
 * differ in failure handling: lift shows its own, whereas limit returns muteUser's result to the
 * caller.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useMarkVisibleFromQuib } from '@/api/quibs/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useMuteUser } from '@/components/users/moderation/MuteUserProvider';
import {
  getUserMarkVisibleDisclaimer,
  visibilityDelayNote,
} from '@/components/users/moderation/visibilityTexts';
import { showAlert } from '@/platform/showAlert';
import { resolveUsername } from '@/utilities/userNames';

/** Mutes or blocks the quib's author, or lifts either. */
export const useVisibilitySteps = ({ hash: quibHash, author }: QuibRecord) => {
  const { muteUser } = useMuteUser();
  const markVisible = useMarkVisibleFromQuib();
  const { trackEvent } = useAnalytics();
  const showFailure = useFailureToast();
  const targetZun = author.zun;
  // Worked out at render time from the author record; without a viewerContext it is the unmute
  // event.
  const event = author.viewerContext?.blocking ? SharedAmpEvent.ClickUnblock : SharedAmpEvent.ClickUnmute;
  return {
    limit: (block: boolean) =>
      muteUser({ targetZun, username: resolveUsername(author), source: 'quib', block }),
    lift: async () => {
      // Tracking and the disclaimer come after the await, so neither happens if the request fails.
      try {
        await markVisible({ targetZun, quibHash });
        trackEvent(event);
        showAlert(getUserMarkVisibleDisclaimer({ user: author }), visibilityDelayNote);
      } catch (error) {
        showFailure(error);
      }
    },
  };
};
