import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useIngestNotificationFeedback } from '@/api/notifications/notificationsForTab';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';

type Props = { notificationType: string };

const NotificationActionsModal = ({ notificationType, onDismiss }: Props & { onDismiss: () => void }) => {
  const { trackEvent } = useAnalytics();
  const sendFeedback = useIngestNotificationFeedback();
  const toast = useRootToast();
  const showFailure = useFailureToast();

  const seeLess = () => {
    trackEvent(SharedAmpEvent.PressSeeLessOften, { notificationType });
    sendFeedback({ notificationType, feedbackType: 'see-fewer' }).catch(error => {
      toast.hide(notificationType);
      showFailure(error);
    });
    onDismiss();
    toast.show('You will no longer receive this type of notification', {
      id: notificationType,
      placement: 'bottom',
    });
  };

  return (
    <AutoDisplayingBottomSheetModal name="notificationActionsModal" onDismiss={onDismiss}>
      <BottomSheetContentContainer style={styles.menu}>
        <ButtonGroup
          options={[
            {
              label: 'See less often',
              icon: 'thumbsdown',
              enableHaptics: true,
              onPress: seeLess,
            },
          ]}
        />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

export const SeeLessOften = ({ notificationType }: Props) => {
  const { colors } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Press
        accessibilityLabel="More notification actions"
        onPress={() => setIsOpen(true)}
        style={styles.kebab}
      >
        <Octicons name="kebab-horizontal" color={colors.textFaint} />
      </Press>
      {isOpen && (
        <NotificationActionsModal notificationType={notificationType} onDismiss={() => setIsOpen(false)} />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  menu: { minHeight: 0 },
  kebab: {
    position: 'absolute',
    top: sizes.s3,
    right: sizes.s4,
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
