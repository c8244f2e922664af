import { useState } from 'react';
import type { ViewStyle } from 'react-native';

const springy = {
  transitionProperty: 'transform',
  transitionDuration: '200ms',
  transitionTimingFunction: 'cubic-bezier(0.2, 1.3, 0.5, 1)',
};

/** A CSS transition. In a browser, a spring runs on the main thread and competes with what the press renders. */
export const usePressScale = (pressedScale: number) => {
  const [isPressed, setIsPressed] = useState(false);
  return {
    scaled: { ...springy, transform: isPressed ? [{ scale: pressedScale }] : undefined } as ViewStyle,
    pressProps: {
      pressedStyle: null,
      onPressIn: () => setIsPressed(true),
      onPressOut: () => setIsPressed(false),
    },
  };
};
