/*
 * Holds the element shown over the blurred app in React state and shares it, with its setter,
 * through a context; calling the setter without an element clears it. The fallback setter does
 * nothing.
 */
import { type ReactElement, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type BlurOverlay = {
  blurOverlayChildren?: ReactElement;
  /** Shows an element over the blurred app; without one, the overlay closes. */
  setBlurOverlayChildren: (children?: ReactElement) => void;
};

const useBlurOverlayState = (): BlurOverlay => {
  const [blurOverlayChildren, setBlurOverlayChildren] = useState<ReactElement>();
  return { blurOverlayChildren, setBlurOverlayChildren };
};

export const [BlurOverlayProvider, useBlurOverlay] = createStateContext<BlurOverlay>(useBlurOverlayState, {
  setBlurOverlayChildren: () => {},
});
