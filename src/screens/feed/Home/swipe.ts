import type { PageScrollState } from '@/platform/pagerProps';

type Swipe = { state: PageScrollState; direction: -1 | 0 | 1; offset: number };

export const noSwipe: Swipe = { state: 'idle', direction: 0, offset: 0 };

/**
 * Follows the pages while they move. `target` is the page that a swipe leads to, told once, as soon as the released
 * pages go on in the direction of the finger.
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
