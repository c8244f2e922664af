import type { QuibRecord } from '@/api/records/QuibRecord';
import { usePrefetchShareQuib } from '@/api/shareQuib';
import { useTrackEvent } from '@/app/analytics/EventingProvider';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { useGlobalPrompts } from '@/app/contexts/GlobalPrompts';
import { useQuibToTakeAction } from '@/app/contexts/QuibToTakeAction';
import { useTheme } from '@/components/theme/ThemeProvider';
import { shareQuibPromptKey } from '@/storage/keys';
import { IconAction } from './ActionButton';
import { ShareIcon } from './icons';

export const Share = ({ quib }: { quib: QuibRecord }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { defaultEventProps } = useTrackEvent();
  const prefetchShareQuib = usePrefetchShareQuib();
  const { setQuibToTakeAction } = useQuibToTakeAction();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { hash, author } = quib;

  const share = () => {
    trackEvent(SharedAmpEvent.ShareQuib, { quib_author: author.username || author.displayName });
    setQuibToTakeAction({ quib: { ...quib, reason: undefined }, eventProps: defaultEventProps });
    showGlobalPrompt({ key: shareQuibPromptKey });
  };
  return (
    <IconAction
      accessibilityLabel="Share"
      onPressIn={() => void prefetchShareQuib({ quibHash: hash, shouldSkipIfRecentlyPrefetched: true })}
      onPress={share}
    >
      <ShareIcon color={colors.textFaint} />
    </IconAction>
  );
};
