import type { MouseEvent } from 'react';

const stop = (event: Event) => event.stopPropagation();

/** Browsers end a mouse drag with a click. Call this when the drag ends, so that it presses nothing. */
export const suppressClick = () => {
  window.addEventListener('click', stop, true);
  setTimeout(() => window.removeEventListener('click', stop, true));
};

/** In points: how far the mouse may slip during a click. */
const maxSlip = 5;

let start = { clientX: 0, clientY: 0 };

/** Props for a row that can be dragged, where a short drag must press nothing either. */
export const clickedInPlace: object = {
  onMouseDown: (event: MouseEvent) => {
    start = event;
  },
  onMouseUp: ({ clientX, clientY }: MouseEvent) => {
    if (Math.hypot(clientX - start.clientX, clientY - start.clientY) > maxSlip) suppressClick();
  },
};
