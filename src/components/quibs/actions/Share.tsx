/*
 * Shows the share button and opens the share prompt for the quib. Touching the button already
 * starts a prefetch, so that the data can be on its way before the press completes.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePrefetchShareQuib } from '@/api/quibs/shareQuib';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useTheme } from '@/components/theme/ThemeProvider';
import { shareQuibPromptKey } from '@/storage/promptKeys';
import { IconAction } from './ActionButton';
import { ShareQuibIcon } from './icons';
import { useShowQuibPrompt } from './useShowQuibPrompt';

export const Share = ({ quib }: { quib: QuibRecord }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const prefetchShareQuib = usePrefetchShareQuib();
  const showPrompt = useShowQuibPrompt(quib);
  const { hash, author } = quib;

  const share = () => {
    // `||` also falls back to the display name when the username is empty, not just when it is
    // missing.
    trackEvent(SharedAmpEvent.ShareQuib, { quib_author: author.username || author.displayName });
    showPrompt(shareQuibPromptKey);
  };
  // The prefetch is not awaited, so the prompt opens whether or not it has finished.
  return (
    <IconAction
      accessibilityLabel="Share"
      onPressIn={() => void prefetchShareQuib({ quibHash: hash, shouldSkipIfRecentlyPrefetched: true })}
      onPress={share}
    >
      <ShareQuibIcon color={colors.textFaint} />
    </IconAction>
  );
};
