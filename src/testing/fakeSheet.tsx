import { act } from '@testing-library/react-native';
import { type ReactNode, useEffect } from 'react';
import { CurrentSheetContext } from '@/components/sheets/CurrentSheet';

type SheetState = {
  isClosing: boolean;
  onChange?: (index: number) => void;
  onLeaving: () => void;
  onClosed: () => void;
};

let mounted: SheetState[] = [];

/** Replaces the animated sheet; it stays mounted until the test finishes its animation. */
export const Sheet = ({ children, ...state }: SheetState & { children: ReactNode }) => {
  useEffect(() => {
    mounted = [...mounted, state];
    return () => {
      mounted = mounted.filter(other => other !== state);
    };
  });
  return (
    <CurrentSheetContext value={{ close: state.onLeaving, setFollowsKeyboard: () => {} }}>
      {children}
    </CurrentSheetContext>
  );
};

export const endAnimations = () =>
  act(() => {
    for (const { isClosing, onClosed } of mounted) if (isClosing) onClosed();
  });

/** Moves the topmost sheet to one of its snap points. */
export const snapTo = (index: number) => act(() => mounted.at(-1)?.onChange?.(index));

/** Begins to pull the topmost sheet down. */
export const swipeAway = () => act(() => mounted.at(-1)?.onLeaving());
