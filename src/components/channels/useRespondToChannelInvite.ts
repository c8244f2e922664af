/*
 * Sends the answer to a channel invite and turns the outcome into a boolean. `accept` and
 * `decline` share `respond`, which records the event, waits for the write and, on failure, reports
 * it and shows a toast.
 */
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { useRespondToChannelInvite as useRespondWrite } from '@/api/channels/channelInvites';
import type { ChannelInvite } from '@/api/records/ChannelDetails';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';

type Invite = { channelKey: string; role: ChannelInvite['role']; location: string };

/** `accept` and `decline` never reject; they resolve to whether the response went through. */
export const useRespondToChannelInvite = () => {
  const send = useRespondWrite();
  const { trackEvent } = useTrackEvent();
  const toast = useRootToast();

  const respond = async (accept: boolean, { channelKey, role, location }: Invite) => {
    const failure = `Failed to ${accept ? 'accept' : 'decline'} channel invite`;
    try {
      // Sent before the write, so the event counts attempts, failed ones included.
      trackEvent(SharedAmpEvent.RespondToChannelInvite, { accept, role, location });
      await send({ channelKey, role, accept });
      return true;
    } catch (cause) {
      // The wrapper names the choice, as in "Failed to decline channel invite", and keeps the
      // original error as `cause`.
      trackError(new Error(failure, { cause }));
      toast.show('Failed, try again.', { type: 'danger' });
      return false;
    }
  };
  return {
    accept: (invite: Invite) => respond(true, invite),
    decline: (invite: Invite) => respond(false, invite),
  };
};
