/*
 * Lists the reasons why the feed shows the selected quib and lets the viewer ask for fewer like
 * it. QuibPrompt supplies the quib, which useFeedSteps stores along with its include reason before
 * opening this prompt. quibInfoLines turns the quib and the viewer's zun into lines of icon and
 * text.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useRecordQuibFeedback } from '@/api/quibs/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { quibInfoPromptKey } from '@/storage/promptKeys';
import { QuibPrompt } from './QuibPrompt';
import { type InfoLine, quibInfoLines } from './quibInfo';

/**
 * The text takes the width left beside the badge and is cut after two lines, so a long reason
 * cannot stretch the sheet far.
 */
const Line = ({ icon, text }: InfoLine) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={styles.line}>
      <View style={[styles.badge, { backgroundColor: colors.bgMuted }]}>
        <Octicons name={icon} size={18} color={colors.textMuted} />
      </View>
      <Text2 color="muted" numberOfLines={2} style={atoms.flex1}>
        {text}
      </Text2>
    </View>
  );
};

const QuibInfoPromptContent = ({ quib }: { quib: QuibRecord }) => {
  // May be absent, so quibInfoLines has to accept an undefined zun. Each line's text also serves
  // as its React key below, which means that the lines for one quib need distinct texts.
  const viewer = useCurrentUser();
  const recordQuibFeedback = useRecordQuibFeedback();
  const { trackEvent } = useAnalytics();
  const { close } = useSheet();
  const toast = useRootToast();

  // Closing comes last, so a failed request leaves the sheet open and the viewer can press again.
  // The toast waits for success here, whereas showFewer in useFeedSteps shows its toast first and
  // withdraws it on failure. While the request runs, isBusy puts the button into its loading
  // state.
  const showFewer = useAsyncAction(
    async () => {
      await recordQuibFeedback({ quibHash: quib.hash });
      toast.show('Fewer quibs like this will in your home feed', { placement: 'top' });
      trackEvent(SharedAmpEvent.ClickShowFewerLikeThis);
      close();
    },
    { onError: useFailureToast() },
  );
  return (
    <BottomSheetContentContainer style={styles.content}>
      <Text2 accessibilityRole="header" size="2xl" weight="bold">
        Why is this quib here?
      </Text2>
      <View style={styles.lines}>
        {quibInfoLines(quib, viewer?.zun).map(line => (
          <Line key={line.text} {...line} />
        ))}
      </View>
      <ButtonV2 title="Return to feed" onPress={() => close()} />
      <ButtonV2
        title="Show fewer quibs like this"
        variant="bare"
        loading={showFewer.isBusy}
        onPress={showFewer.run}
      />
    </BottomSheetContentContainer>
  );
};

/** Tells why the feed shows a quib. */
export const QuibInfoPrompt = () => (
  <QuibPrompt storageKey={quibInfoPromptKey} withExtraShadow>
    {quib => <QuibInfoPromptContent quib={quib} />}
  </QuibPrompt>
);

/**
 * A radius of 18 on a 36-point square makes the badge a circle, and its 18-point icon leaves 9
 * points on each side.
 */
const styles = StyleSheet.create({
  content: { minHeight: 200, gap: sizes.s1 },
  lines: { gap: sizes.s2, marginVertical: sizes.s4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  badge: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
});
