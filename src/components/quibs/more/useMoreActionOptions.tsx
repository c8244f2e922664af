/*
 * Gathers the step hooks into one record that gives each menu row its label, icon and press
 * handler. All rows are returned whatever the state of the quib, so choosing the fitting ones is
 * left to the caller. Profile pinning and deletion receive close and call it once the viewer
 * agrees, the report row just calls openReport, and the other rows close the menu first and then
 * act.
 */
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import type { GlyphProps } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { trackError } from '@/errors/trackError';
import type { MoreActionRow } from './moreActionRows';
import { useBookmarkStep } from './useBookmarkStep';
import { useDeleteStep } from './useDeleteStep';
import { useFeedSteps } from './useFeedSteps';
import { useHideStep } from './useHideStep';
import { useProfilePinSteps } from './useProfilePinSteps';
import { useTipStep } from './useTipStep';
import { useVisibilitySteps } from './useVisibilitySteps';

/**
 * Draws an emoji as text at the size an icon would have. It is hidden from screen readers, which
 * already get the row's label.
 */
const renderTipIcon = ({ size }: GlyphProps) => (
  <Text2 aria-hidden style={{ fontSize: size }}>
    🙌
  </Text2>
);

export const option = (label: string, icon: string, onPress: () => unknown): ButtonGroupOption => ({
  label,
  icon,
  onPress,
});

/**
 * Borrows its parameter list from option, so a change to option's signature carries over here.
 */
export const destructive = (...parts: Parameters<typeof option>) => ({
  ...option(...parts),
  destructive: true,
});

type Sheet = { quib: QuibRecord; includeReason?: IncludeReason; close: () => void; openReport: () => void };

/** What each row of the menu looks like and does. */
export const useMoreActionOptions = ({ quib, includeReason, close, openReport }: Sheet) => {
  const profile = useProfilePinSteps(quib, close);
  const feed = useFeedSteps(quib, includeReason);
  const visibility = useVisibilitySteps(quib);
  const bookmark = useBookmarkStep(quib);
  const tip = useTipStep(quib);
  const hide = useHideStep(quib);
  const deleteOwn = useDeleteStep(quib, close);

  // Closes the menu before act runs. Promise.resolve accepts a plain value as well as a promise,
  // so synchronous steps such as feed.explain fit too, and a rejection ends in trackError.
  const closeAnd = (act: () => unknown) => () => {
    close();
    Promise.resolve(act()).catch(trackError);
  };
  // The argument is limit's block flag: false mutes and true blocks.
  const [mute, block] = [closeAnd(() => visibility.limit(false)), closeAnd(() => visibility.limit(true))];
  // Bookmark and unbookmark share a step, as do unblock and unmute, so the pressed row passes no
  // hint of direction. The satisfies clause makes a missing row a compile error.
  return {
    pinToProfile: option('Pin to profile', 'pin', profile.pin),
    unpinFromProfile: option('Unpin from profile', 'pin-slash', profile.unpin),
    bookmark: option('Bookmark', 'bookmark', closeAnd(bookmark)),
    unbookmark: option('Unbookmark', 'bookmark-slash', closeAnd(bookmark)),
    tip: { label: 'Tip', icon: renderTipIcon, onPress: closeAnd(tip) },
    why: option('Why is this quib here?', 'info', closeAnd(feed.explain)),
    fewer: option('Show fewer like this', 'thumbsdown', closeAnd(feed.showFewer)),
    hide: option('Hide quib', 'eye-closed', closeAnd(hide)),
    report: option('Report quib', 'report', openReport),
    unblock: option('Unblock user', 'mute', closeAnd(visibility.lift)),
    unmute: option('Unmute user', 'mute', closeAnd(visibility.lift)),
    mute: destructive('Mute user', 'mute', mute),
    block: destructive('Block user', 'blocked', block),
    delete: destructive('Delete', 'trash', deleteOwn),
  } satisfies Record<MoreActionRow, ButtonGroupOption>;
};
