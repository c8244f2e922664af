/*
 * Provides the two alternative actions at the bottom of the invite prompt: adding the picked
 * people, or copying and sharing the link. Both can close the sheet, but only once their work has
 * come to a good end. Adding reports its outcome in toasts, while copying shows it in the button's
 * icon.
 */
import { StyleSheet } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { RoundButton } from '@/components/buttons/RoundButton';
import { useCopyText } from '@/components/buttons/useCopyText';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { shareUrl } from '@/platform/shareUrl';
import { inviteLinkOf } from './inviteLink';
import { useChangeMembers, useFailedToAddToast } from './useChangeMembers';

export const AddMembersButton = ({
  conversationId,
  picked,
}: {
  conversationId: string;
  picked: UserRecord[];
}) => {
  const changeMembers = useChangeMembers(conversationId);
  const onError = useFailedToAddToast();
  const { close } = useSheet();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const { run, isBusy } = useAsyncAction(
    async () => {
      // The event is recorded before the request, so it counts attempts, including those that
      // fail.
      trackEvent(AmpEvent.AddMemberDirectQuibsGroup, {
        new_member_count: picked.length,
        from: 'invite_prompt',
      });
      // The toast and the closing wait for this. If it rejects, both are skipped and `onError`
      // runs, leaving the sheet open with the same people picked.
      await changeMembers('add', picked);
      toast.show('Users added', { placement: 'bottom' });
      close({ duration: 200 });
    },
    { onError },
  );
  return (
    <Animated.View entering={FadeIn.duration(150)}>
      <ButtonV2 title="Add members" loading={isBusy} onPress={run} />
    </Animated.View>
  );
};

export const InviteLinkButtons = ({ inviteCode }: { inviteCode: string }) => {
  const url = inviteLinkOf(inviteCode);
  // `copied` drives the check mark, which gives way to the copy icon again after 3000 ms.
  const { copy, copied } = useCopyText({ text: url, copiedFor: 3000 });
  const { close } = useSheet();
  const share = useAsyncAction(async () => {
    const { action } = await shareUrl({ title: 'Invite to Group', url });
    // Dismissing the share dialog keeps the sheet open, so the link can still be copied.
    if (action !== 'dismissedAction') close();
  });
  return (
    <Animated.View entering={FadeIn.duration(150)} style={styles.row}>
      <RoundButton title="Copy link" icon={copied ? 'check' : 'copy'} onPress={copy} />
      <RoundButton title="Share to" icon="share" onPress={share.run} />
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: sizes.s8 },
});
