/*
 * Returns a function that adds the reaction if the viewer has not given it and removes it
 * otherwise. The overlay closes straight after the request starts, so a failure is reported by a
 * toast, not in the picker.
 */
import { hasReacted } from '@/api/directQuibs/messagePages';
import {
  useAddReactionToPlaintextDirectQuib,
  useRemoveReactionFromPlaintextDirectQuib,
} from '@/api/directQuibs/reactions';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useBlurOverlay } from '@/state/BlurOverlay';
import { useDirectQuibToTakeAction } from '@/state/directQuibs/DirectQuibToTakeAction';

/** Gives a reaction or takes it back, and closes the overlay. */
export const useToggleReaction = () => {
  const add = useAddReactionToPlaintextDirectQuib();
  const remove = useRemoveReactionFromPlaintextDirectQuib();
  const { addToRecentReactions, setDirectQuibToTakeAction } = useDirectQuibToTakeAction();
  const { setBlurOverlayChildren } = useBlurOverlay();
  const showFailure = useFailureToast();

  return (message: DirectQuibMessage, reaction: string) => {
    const { conversationId, messageId } = message;
    const isGiven = hasReacted(message, reaction);
    // Taking a reaction back does not count as using the emoji, so the recent list stays as it
    // was.
    if (!isGiven) addToRecentReactions(reaction);
    (isGiven ? remove : add)({ conversationId, messageId, reaction }).catch(showFailure);
    // Clearing the message also makes the prompts that depend on it unwanted, alongside emptying
    // the overlay itself.
    setDirectQuibToTakeAction(undefined);
    setBlurOverlayChildren();
  };
};
