import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';

/** Where a bubble stands in the window. */
export type BubbleFrame = { y: number; width: number; height: number };

const tallBubble = 360;
const roomForMenu = 200;
const roomForReactions = 80;

/** The top of the overlay's column: the copy stays where the bubble was, unless that is near an edge. */
export const overlayTop = ({ y, height }: BubbleFrame, windowHeight: number) => {
  const shownHeight = height > 300 ? tallBubble : height;
  const top = y + height - shownHeight;
  const fits = top >= 50 && top + shownHeight + roomForMenu <= windowHeight;
  return Math.max((fits ? top : windowHeight / 2 - 100) - roomForReactions, 128);
};

export const messageRights = (
  { isGroup, viewerContext }: DirectQuibConversation,
  { senderZun, isDeleted }: DirectQuibMessage,
  viewerZun: number,
) => {
  const isGroupAdmin = isGroup && viewerContext?.access === 'admin';
  return {
    canPin: !isDeleted && isGroupAdmin,
    canDelete: !isDeleted && (isGroupAdmin || senderZun === viewerZun),
  };
};
