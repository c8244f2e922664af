/*
 * Draws the follow toggle of a channel as a small button, with its text or just an icon, while
 * `useToggleFeedFollow` does the work and tells when it is busy.
 */
import { Button } from '@/components/buttons/Button';
import { type FeedFollowToggle, useToggleFeedFollow } from './useToggleFeedFollow';

const FEED_FOLLOW_BUTTON_WITH_TEXT_MIN_WIDTH = 94;

export const FeedFollowButton = ({
  variant = 'default',
  ...toggle
}: FeedFollowToggle & { variant?: 'default' | 'icon' }) => {
  const { run, isBusy } = useToggleFeedFollow(toggle);
  const { isViewerFollowing, channel } = toggle;
  const title = isViewerFollowing ? 'Following' : 'Follow';
  // The icon has no visible text, so the label for screen readers uses `title` in both variants,
  // as in "Follow /chess".
  const content =
    variant === 'icon'
      ? ({ octiconName: isViewerFollowing ? 'check' : 'plus', minWidth: 20 } as const)
      : { title, minWidth: FEED_FOLLOW_BUTTON_WITH_TEXT_MIN_WIDTH };
  return (
    <Button
      {...content}
      size="xs"
      variant={isViewerFollowing || isBusy ? 'muted' : 'normal'}
      accessibilityLabel={`${title} /${channel.key}`}
      loading={isBusy}
      onPress={run}
    />
  );
};
