/*
 * Shows the reply button with its count and opens the composer for a reply to the quib. Before
 * navigating, a press is checked against two conditions, disabled replies and a block by the
 * author.
 */
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useTheme } from '@/components/theme/ThemeProvider';
import { showAlert } from '@/platform/showAlert';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsername } from '@/utilities/userNames';
import { ActionButton } from './ActionButton';
import { ReplyIcon } from './icons';

export const Replies = ({
  quib: { hash, author, channel, replyDisabled },
  count,
  hideCounts,
}: {
  quib: QuibRecord;
  count: number;
  hideCounts: boolean;
}) => {
  const { colors } = useTheme();
  const push = usePush();
  const trackQuibClick = useTrackQuibClick();

  const reply = () => {
    // Checked first, so a press does nothing at all here, even if the author has also blocked the
    // viewer.
    if (replyDisabled) return;
    if (author.viewerContext?.blockedBy) {
      showAlert(
        'Unable to reply',
        `${resolveUsername(author)} has blocked you. You cannot reply to their quibs.`,
      );
      return;
    }
    // Tracked only once both checks have passed, so refused presses don't count as reply clicks.
    trackQuibClick({ type: QuibClickType.Reply });
    // A quib outside a channel passes an undefined `channelKey`.
    push('CreateQuib', createQuibParamsWithIntent({ parentQuibHash: hash, channelKey: channel?.key }));
  };

  return (
    <ActionButton
      accessibilityLabel="Reply"
      onPress={reply}
      icon={<ReplyIcon color={colors.textFaint} />}
      color={colors.textFaint}
      count={count}
      hideCounts={hideCounts}
    />
  );
};
