import { type PropsWithChildren, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { showAlert } from '@/platform/showAlert';
import { resolveUsername } from '@/utilities/userNames';
import { getUserMarkInvisibleDisclaimer, visibilityDelayNote } from './visibilityTexts';

type MuteStepProps = { targetUser: UserRecord; mute: () => Promise<unknown> };

const MuteStep = ({ targetUser, mute }: MuteStepProps) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { close } = useSheet();
  const showFailure = useFailureToast();

  const { run, isBusy } = useAsyncAction(
    async () => {
      await mute();
      trackEvent(SharedAmpEvent.ClickMute);
      close();
      showAlert(getUserMarkInvisibleDisclaimer({ user: targetUser, blocked: false }), visibilityDelayNote);
    },
    { onError: showFailure },
  );

  return (
    <View style={styles.step}>
      <Text2 weight="semibold">Other steps you can take</Text2>
      <Press loading={isBusy} onPress={run} style={styles.row}>
        <Ionicons name="volume-mute" size={16} color={colors.textDanger} />
        <Text2 color="danger">Mute {resolveUsername(targetUser)}</Text2>
      </Press>
    </View>
  );
};

/** The second step of a report. Muting isn't offered for somebody muted or blocked: it would lift a block. */
export const ReportConfirmation = ({
  subject,
  children,
  ...step
}: PropsWithChildren<MuteStepProps & { subject: 'user' | 'quib' }>) => {
  const { viewerContext } = useGloballyCachedUser({ fallback: step.targetUser });
  // Decided once, or the optimistic edit would remove the row while its request runs.
  const [offersMute] = useState(!viewerContext?.invisible);
  return (
    <BottomSheetContentContainer style={styles.content}>
      <Text2 role="heading" size="xl" weight="semibold">
        {subject === 'user' ? 'User' : 'Quib'} reported
      </Text2>
      <Text2 color="muted">We'll review your report and let you know if we take action on it.</Text2>
      {children}
      {offersMute && <MuteStep {...step} />}
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s2 },
  step: { marginTop: sizes.s3 },
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
});
