/*
 * Pins a quib in its channel after asking whether to tell the followers. Either answer runs the
 * same action with a different flag: pin, show a toast, track the click, then close the sheet. If
 * the pin fails, the rest is skipped and the sheet stays open for another try. The sheet's
 * dismissal, not the pin itself, is what informs the owner.
 */
import { StyleSheet, View } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { usePinQuib } from '@/api/quibs/quibCuration';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { MegaphoneIcon } from '@/components/channels/icons';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

type QuibInChannel = { quibHash: string; channelKey: string };

/**
 * A component of its own because useSheet has to be called from inside the sheet that it closes.
 */
const Announcement = (quib: QuibInChannel) => {
  const pinQuib = usePinQuib();
  const { trackEvent } = useTrackEvent();
  const { close } = useSheet();
  // The root toast is used so that the message can outlast this sheet.
  const toast = useRootToast();
  const { run: pin, isBusy } = useAsyncAction(
    async (notify: boolean) => {
      // Everything below waits for this, so neither the success toast nor the event appears for a
      // pin that was rejected.
      await pinQuib({ ...quib, notifyChannelMembers: notify });
      toast.show(notify ? 'All channel members were notified' : 'Quib pinned', {
        type: 'generic',
        data: notify ? { icon: <MegaphoneIcon size={18} /> } : undefined,
      });
      // Records the answer as well, so pins with and without a notification can be told apart.
      trackEvent(SharedAmpEvent.ClickPinQuib, { notify });
      close();
    },
    {
      // Keeps the action busy past a finished pin, so both buttons stay disabled while the sheet
      // closes.
      staysBusyIf: () => true,
      onError: error => {
        trackError(error);
        toast.show('Error pinning, please try again later', { type: 'danger', placement: 'top' });
      },
    },
  );
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title="Announcement" Icon={MegaphoneIcon} iconSize={18} iconBgColor="purple" />
      <Text2>Would you like to notify all channel followers about this quib?</Text2>
      <View style={styles.buttons}>
        <ButtonV2
          title="Don't notify"
          variant="tertiary"
          width="flex1"
          disabled={isBusy}
          onPress={() => pin(false)}
        />
        <ButtonV2 title="Notify" width="flex1" disabled={isBusy} onPress={() => pin(true)} />
      </View>
    </BottomSheetContentContainer>
  );
};

/** Asks whether to notify the channel's followers, and pins the quib either way. */
export const PinQuibBottomSheet = ({ onDismiss, ...quib }: QuibInChannel & { onDismiss: () => void }) => (
  <AutoDisplayingBottomSheetModal name="sendAnnouncement" onDismiss={onDismiss}>
    <Announcement {...quib} />
  </AutoDisplayingBottomSheetModal>
);

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s6 } });
