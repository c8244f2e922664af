import type { PropsWithChildren } from 'react';

let hasScreenChanged = false;

export const noteScreenChange = () => {
  hasScreenChanged = true;
};

/** Nothing has been tapped since the screen changed. */
export const isScreenNew = () => hasScreenChanged;

// `event.detail` counts consecutive clicks in the same place.
const onClick = (event: MouseEvent) => {
  if (event.detail < 2) hasScreenChanged = false;
  else if (hasScreenChanged) event.stopPropagation();
};
window.addEventListener('click', onClick, { capture: true });

export const SecondTapGuard = ({ children }: PropsWithChildren) => children;
