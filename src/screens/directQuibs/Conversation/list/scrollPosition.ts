export type ScrollPosition = { offset: number; contentHeight: number; viewportHeight: number };

/** Within this distance of the end, an arriving message is scrolled to; beyond it, the scroll-down button shows. */
export const nearEndDistance = 225;

const atEndDistance = 8;

const maxOffset = ({ contentHeight, viewportHeight }: ScrollPosition) => contentHeight - viewportHeight;

export const distanceToEnd = (position: ScrollPosition) => maxOffset(position) - position.offset;

export const isAtEnd = (position: ScrollPosition) => distanceToEnd(position) <= atEndDistance;

/**
 * Whether the list should stay at its end after a scroll. Only the reader can take it away from there: the offset
 * also falls when the content shrinks, and the distance also grows when the content does.
 */
export const followsAfterScroll = (wasFollowing: boolean, before: ScrollPosition, after: ScrollPosition) => {
  const forcedMove = Math.min(0, maxOffset(after) - maxOffset(before));
  const movedUp = after.offset - before.offset < forcedMove - 0.5;
  if (movedUp ? distanceToEnd(after) <= 1 : isAtEnd(after)) return true;
  return wasFollowing && !movedUp;
};
