import type { PageScrollState } from '@/platform/pagerProps';

type Swipe = { state: PageScrollState; direction: -1 | 0 | 1; offset: number };

export const noSwipe: Swipe = { state: 'idle', direction: 0, offset: 0 };

/**
 * Tracks a swipe. `target` is its destination page, reported once, as soon as the released pager continues in
 * the swipe's direction.
 */
export const followSwipe = (swipe: Swipe, place: number): { swipe: Swipe; target?: number } => {
  const page = Math.floor(place);
  const offset = place - page;
  if (offset === 0) return { swipe };
  const moved = Math.sign(offset - swipe.offset) as Swipe['direction'];
  if (swipe.state !== 'settling') return { swipe: { ...swipe, offset, direction: moved || swipe.direction } };
  if (!swipe.direction || moved !== swipe.direction) return { swipe: { ...swipe, offset } };
  return { swipe: { ...swipe, offset, direction: 0 }, target: moved < 0 ? page : page + 1 };
};
