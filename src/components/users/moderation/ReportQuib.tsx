import { useRef } from 'react';
import { StyleSheet } from 'react-native';
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useMarkInvisibleFromQuib, useReportQuib } from '@/api/quibs/quibCuration';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { ReportQuibError } from '@/errors/errors';
import { openAddress } from '@/platform/openAddress';
import { useOnMount } from '@/utilities/hooks';
import { ReportConfirmation } from './ReportConfirmation';
import { ReportReasons } from './ReportReasons';

type Target = { quibHash: string; targetUser: UserRecord };

const ReportQuibBottomSheet = ({ quibHash, targetUser, onSuccess }: Target & { onSuccess: () => void }) => {
  const { reportQuibOptions, reportQuib } = useReportQuib();
  const trackQuibReaction = useTrackQuibReaction();
  return (
    <ReportReasons
      subject="quib"
      options={reportQuibOptions}
      report={reason => {
        trackQuibReaction({ quibHash, type: QuibReactionType.Report, undo: false, quibZun: targetUser.zun });
        return reportQuib({ quibHash, reason });
      }}
      wrapError={error => new ReportQuibError({ error, hash: quibHash })}
      onSuccess={onSuccess}
    />
  );
};

const QuibReportedBottomSheet = ({ quibHash, targetUser, onMute }: Target & { onMute: () => void }) => {
  const { colors, atoms } = useTheme();
  const { learnMoreUrl } = useReportQuib();
  const markInvisible = useMarkInvisibleFromQuib();
  return (
    <ReportConfirmation
      title="Quib reported"
      targetUser={targetUser}
      mute={() => markInvisible({ targetZun: targetUser.zun, quibHash, block: false })}
      onMute={onMute}
    >
      <Press
        accessibilityRole="link"
        onPress={() => openAddress(learnMoreUrl).catch(logErrorInDevOnly)}
        style={styles.link}
      >
        <Text2 style={atoms.colorLink}>Learn more</Text2>
        <Octicons name="arrow-right" size={14} color={colors.textLink} />
      </Press>
    </ReportConfirmation>
  );
};

/** Starts when it is mounted, in place of any open sheet. `onDismiss` runs once, at the end of the flow. */
export const ReportQuib = ({ onDismiss, ...target }: Target & { onDismiss: () => void }) => {
  const confirmation = useBottomSheetModalRef();
  const isReported = useRef(false);
  const isCancelled = useRef(false);
  const closeSheets = useCloseSheets();
  const toast = useRootToast();
  useOnMount(() => toast.hideAll());

  const confirm = () => {
    if (isCancelled.current) return;
    isReported.current = true;
    closeSheets();
    confirmation.current?.present();
  };
  const cancel = () => {
    if (isReported.current) return;
    isCancelled.current = true;
    onDismiss();
  };

  return (
    <>
      <AutoDisplayingBottomSheetModal name="reportQuib" onDismiss={cancel}>
        <ReportQuibBottomSheet {...target} onSuccess={confirm} />
      </AutoDisplayingBottomSheetModal>
      <BottomSheetModal name="quibReported" ref={confirmation} onDismiss={onDismiss}>
        <QuibReportedBottomSheet {...target} onMute={() => confirmation.current?.close()} />
      </BottomSheetModal>
    </>
  );
};

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: sizes.s1 },
});
