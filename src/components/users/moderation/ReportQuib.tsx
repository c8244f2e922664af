import { StyleSheet } from 'react-native';
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useMarkInvisibleFromQuib, useReportQuib } from '@/api/quibs/quibCuration';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import { ReportQuibError } from '@/errors/errors';
import { openAddress } from '@/platform/openAddress';
import { ReportFlow } from './ReportFlow';

type ReportQuibProps = { quibHash: string; targetUser: UserRecord; onDismiss: () => void };

export const ReportQuib = ({ quibHash, targetUser, onDismiss }: ReportQuibProps) => {
  const { colors, atoms } = useTheme();
  const { reportQuibOptions, reportQuib, learnMoreUrl } = useReportQuib();
  const trackQuibReaction = useTrackQuibReaction();
  const markInvisible = useMarkInvisibleFromQuib();
  const { zun } = targetUser;
  return (
    <ReportFlow
      names={['reportQuib', 'quibReported']}
      subject="quib"
      targetUser={targetUser}
      options={reportQuibOptions}
      report={reason => {
        trackQuibReaction({ quibHash, type: QuibReactionType.Report, undo: false, quibZun: zun });
        return reportQuib({ quibHash, reason });
      }}
      wrapError={error => new ReportQuibError({ error, hash: quibHash })}
      mute={() => markInvisible({ targetZun: zun, quibHash, block: false })}
      onDismiss={onDismiss}
    >
      <Press
        accessibilityRole="link"
        onPress={() => openAddress(learnMoreUrl).catch(logErrorInDevOnly)}
        style={styles.link}
      >
        <Text2 style={atoms.colorLink}>Learn more</Text2>
        <Octicons name="arrow-right" size={14} color={colors.textLink} />
      </Press>
    </ReportFlow>
  );
};

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: sizes.s1 },
});
