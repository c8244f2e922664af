/*
 * Offers hiding a quib from its channel to those with a role there.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { useChannelModOrOwner } from '@/components/channels/channelRole';
import { useHideStep } from './useHideStep';
import { destructive } from './useMoreActionOptions';

/** The rows for those who moderate the quib's channel. */
export const useChannelOptions = ({
  quib,
  close,
}: {
  quib: QuibRecord;
  close: () => void;
}): ButtonGroupOption[] => {
  // A quib without a channel is looked up with an empty key, since the hook can't be skipped.
  const role = useChannelModOrOwner(quib.channel?.key ?? '');
  const hide = useHideStep(quib);
  const closeAndHide = () => {
    // Closes the menu without waiting for the hiding to finish.
    close();
    void hide();
  };
  return role ? [destructive('Hide from channel', 'eye-closed', closeAndHide)] : [];
};
