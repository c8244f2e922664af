import { useEffect, useEffectEvent, useRef } from 'react';
import type { MixedFeedItem } from '@/api/feedPages';
import type { FeedListRef } from './FeedFlashList';
import { listenResetFeedShellState } from './shell/resetFeedShellState';
import { useSetMinimalShellMode } from './shell/Shell';
import { useScrollToTopWithOffset } from './shell/useScrollToTopWithOffset';

/**
 * Moves a feed to its top when a tab is pressed again, and when something newer comes in while it is there: the list keeps
 * its place, and would keep the newest out of sight.
 */
export const useFeedScrolling = (rows: readonly MixedFeedItem[]) => {
  const list = useRef<FeedListRef>(null);
  const setMinimalShellMode = useSetMinimalShellMode();
  const scrollToTop = useScrollToTopWithOffset(list, 0);

  const reset = useEffectEvent(() => {
    scrollToTop();
    setMinimalShellMode?.(false);
  });
  useEffect(() => listenResetFeedShellState(() => reset()), []);

  const held = useRef(rows);
  const follow = useEffectEvent(() => {
    const former = held.current;
    held.current = rows;
    const [formerTop] = former;
    if (!formerTop) return;
    const layout = list.current?.getLayout(rows.indexOf(formerTop));
    const wasAtTop = !!layout?.y && (list.current?.getAbsoluteLastScrollOffset() ?? 0) <= layout.y + 1;
    const isAnotherFeed = !former.some(row => rows.includes(row));
    if (wasAtTop || isAnotherFeed) scrollToTop();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new top
  useEffect(() => follow(), [rows[0]]);

  return { list, scrollToTop };
};
