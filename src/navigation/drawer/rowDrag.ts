import { useEffect, useState } from 'react';
import { holdScroll } from '@/platform/holdScroll';
import { createStateContext } from '@/utilities/createStateContext';

/** A row on its way from one position to another, in a list whose rows are equally high. */
export type RowDrag = {
  from: number;
  to: number;
  /** How far the row has moved, in points. */
  offset: number;
  rowHeight: number;
  /** Released, it glides to its new place. */
  isDropped: boolean;
};

export const dragBy = (
  distance: number,
  { from, rowHeight, count }: { from: number; rowHeight: number; count: number },
): RowDrag => {
  const offset = Math.max(-from * rowHeight, Math.min(distance, (count - 1 - from) * rowHeight));
  return { from, to: from + Math.round(offset / rowHeight), offset, rowHeight, isDropped: false };
};

export const drop = (drag: RowDrag): RowDrag => ({
  ...drag,
  offset: (drag.to - drag.from) * drag.rowHeight,
  isDropped: true,
});

/** How far a drag moves the row at a position: the others make room. */
export const offsetAt = (drag: RowDrag | undefined, position: number) => {
  if (!drag) return 0;
  const { from, to, offset, rowHeight } = drag;
  if (position === from) return offset;
  if (position > from && position <= to) return -rowHeight;
  return position < from && position >= to ? rowHeight : 0;
};

type RowDragContext = { drag?: RowDrag; setDrag: (drag: RowDrag | undefined) => void };

const useRowDragState = (): RowDragContext => {
  const [drag, setDrag] = useState<RowDrag>();
  const isDragging = !!drag;
  useEffect(() => (isDragging ? holdScroll() : undefined), [isDragging]);
  return { drag, setDrag };
};

export const [RowDragProvider, useRowDrag] = createStateContext(useRowDragState, { setDrag: () => {} });
