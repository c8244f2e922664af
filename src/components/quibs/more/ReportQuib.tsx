/*
 * Takes a viewer through reporting a quib in two sheets. The first lists the reasons and sends the
 * report when one is tapped; success flips a flag that brings up the second, which confirms it and
 * offers to mute the author. Failures keep the current sheet open with a toast, so the viewer can
 * try again. The owner's dismiss callback moves from the first sheet to the second once the report
 * is in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useMarkInvisibleFromQuib, useReportQuib } from '@/api/quibCuration';
import type { UserRecord } from '@/api/records/UserRecord';
import { SharedAmpEvent } from '@/app/analytics/events';
import { QuibReactionType, useTrackQuibReaction } from '@/app/analytics/quibTracking';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { ReportQuibError } from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { openAddress } from '@/platform/openAddress';
import { showAlert } from '@/platform/showAlert';
import { resolveUsername } from '@/utilities/userNames';
import { changesTakeTime, getUserMarkInvisibleDisclaimer } from './visibilityDisclaimers';

/**
 * Derived from the request's own parameter, so a change to the accepted reasons shows up here as a
 * type error.
 */
type Reason = Parameters<ReturnType<typeof useReportQuib>['reportQuib']>[0]['reason'];

/** Asks why, and sends the report. */
export const ReportQuibBottomSheet = ({
  quibHash,
  author,
  onSuccess,
}: {
  quibHash: string;
  author: UserRecord;
  /**
   * Runs only after the report was accepted; closing or replacing the sheet is up to the owner.
   */
  onSuccess: () => void;
}) => {
  // These are the theme's shared styles; the ones defined in this module are called "own" to avoid
  // a clash.
  const { styles } = useTheme();
  const { reportQuibOptions, reportQuib } = useReportQuib();
  const trackQuibReaction = useTrackQuibReaction();
  const toast = useRootToast();

  const report = async (reason: Reason) => {
    // Tracked before the request, so the event counts attempts, including reports that then fail.
    trackQuibReaction({ quibHash, type: QuibReactionType.Report, undo: false, quibZun: author.zun });
    try {
      await reportQuib({ quibHash, reason });
    } catch (error) {
      // Wraps the cause together with the quib's hash, so the logged error tells which quib it was
      // about.
      trackError(new ReportQuibError({ error, hash: quibHash }));
      toast.show('Failed to report quib', { type: 'danger', placement: 'top' });
      return;
    }
    // Outside the try block, so an error thrown by the owner's callback isn't mistaken for a
    // failed report.
    onSuccess();
  };
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title="Why are you reporting this quib?" />
      {reportQuibOptions.map(({ id, label, description }, index) => (
        <Press
          key={id}
          onPress={() => report(id)}
          pressedStyle={styles.opacity75}
          style={[own.reason, index > 0 && styles.borderT]}
        >
          <Text2 size="lg">{label}</Text2>
          <Text2 size="sm" color="muted">
            {description}
          </Text2>
        </Press>
      ))}
    </BottomSheetContentContainer>
  );
};

/** Confirms the report, and offers not to see more of its author. */
export const QuibReportedBottomSheet = ({
  quibHash,
  targetUser,
  onMute,
}: {
  quibHash: string;
  targetUser: UserRecord;
  /**
   * Called after a successful mute, before the alert is shown.
   */
  onMute: () => void;
}) => {
  const { colors } = useTheme();
  const { learnMoreUrl } = useReportQuib();
  const { trackEvent } = useAnalytics();
  const markInvisible = useMarkInvisibleFromQuib();
  const toast = useRootToast();

  const mute = async () => {
    try {
      // The same request can mute or block; false makes it a mute, matching the disclaimer's
      // "blocked: false" below.
      await markInvisible({ targetZun: targetUser.zun, quibHash, block: false });
    } catch (error) {
      trackError(error);
      toast.show('Failed, please try again', { type: 'danger', placement: 'top' });
      // Leaves the sheet open and skips the event, so only mutes that worked are tracked.
      return;
    }
    trackEvent(SharedAmpEvent.ClickMute);
    // Lets the owner dismiss first, so the alert about the delay doesn't wait on this sheet.
    onMute();
    showAlert(getUserMarkInvisibleDisclaimer({ user: targetUser, blocked: false }), changesTakeTime);
  };
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title="Quib reported" />
      <Text2 color="muted">We'll review your report and let you know if we take action on it.</Text2>
      <Press
        accessibilityRole="link"
        style={own.line}
        onPress={() => openAddress(learnMoreUrl).catch(trackError)}
      >
        <Text2 color="primary">Learn more</Text2>
        <Octicons name="arrow-right" size={14} color={colors.textLink} />
      </Press>
      <Text2 weight="semibold" style={own.section}>
        Other steps you can take
      </Text2>
      <Press style={own.line} onPress={mute}>
        <Octicons name="mute" size={16} color={colors.textDanger} />
        <Text2 color="danger">Mute {resolveUsername(targetUser)}</Text2>
      </Press>
    </BottomSheetContentContainer>
  );
};

/** The way through a report, from its reason to what else can be done. */
export const ReportQuib = ({
  quibHash,
  targetUser,
  onDismiss,
}: {
  quibHash: string;
  targetUser: UserRecord;
  /**
   * Called when the viewer leaves the first sheet without reporting, when the second sheet closes,
   * or right after a mute.
   */
  onDismiss: () => void;
}) => {
  // Never reset, so a new report needs a fresh mount. While it is false, closing the first sheet
  // ends the flow; once true, that sheet loses its callback and can't unmount the confirmation.
  const [isReported, setIsReported] = useState(false);
  return (
    <View>
      <AutoDisplayingBottomSheetModal name="reportQuib" onDismiss={isReported ? undefined : onDismiss}>
        <ReportQuibBottomSheet
          quibHash={quibHash}
          author={targetUser}
          onSuccess={() => setIsReported(true)}
        />
      </AutoDisplayingBottomSheetModal>
      {isReported && (
        <AutoDisplayingBottomSheetModal name="quibReported" onDismiss={onDismiss}>
          <QuibReportedBottomSheet quibHash={quibHash} targetUser={targetUser} onMute={onDismiss} />
        </AutoDisplayingBottomSheetModal>
      )}
    </View>
  );
};

/**
 * A line is at least 44 high to be easy to tap, and aligned to the start so that its touch area is
 * only as wide as its content.
 */
const own = StyleSheet.create({
  reason: { paddingVertical: 12, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 8, minHeight: 44 },
  section: { marginTop: 8 },
});
