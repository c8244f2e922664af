import type { MouseEvent, TouchEvent } from 'react';
import type { GestureResponderEvent, PressableProps } from 'react-native';
import { isScreenNew } from './SecondTapGuard.web';

const tapDistance = 10;

const starts = new WeakMap<EventTarget, { x: number; y: number }>();

const onTouchStart = ({ currentTarget, changedTouches: { 0: touch } }: TouchEvent) => {
  if (touch) starts.set(currentTarget, { x: touch.clientX, y: touch.clientY });
};

let tapped: HTMLElement | undefined;

const clickTapped = () => {
  const button = tapped;
  tapped = undefined;
  // The touch system awaits the end of the mouse events that were cancelled, and would ignore the next real ones.
  button?.dispatchEvent(new MouseEvent('mouseup', { bubbles: true }));
  button?.click();
};

const onTouchEnd = (event: TouchEvent<HTMLElement>) => {
  const { currentTarget, changedTouches, cancelable } = event;
  const [start, end] = [starts.get(currentTarget), changedTouches[0]];
  starts.delete(currentTarget);
  // Left to the browser: a scroll, a drag, and what may be the second half of the double tap that opened the screen.
  if (!start || !end || !cancelable || isScreenNew()) return;
  if (Math.hypot(end.clientX - start.x, end.clientY - start.y) > tapDistance) return;
  // Cancels the browser's own click, so that the button acts once.
  event.preventDefault();
  // The click waits for the end of the press, later in this event, so that both render at once.
  tapped = currentTarget;
  setTimeout(clickTapped);
};

/**
 * Props for a button that is tapped while typing. It leaves the focus where it is, and acts when the finger lifts: a
 * browser first plays the tap back as a series of mouse events, which costs as much as the press itself.
 */
export const quickTap = ({ onPressOut }: Pick<PressableProps, 'onPressOut'> = {}): object => ({
  onTouchStart,
  onTouchEnd,
  onMouseDown: (event: MouseEvent) => event.preventDefault(),
  onPressOut: (event: GestureResponderEvent) => {
    onPressOut?.(event);
    clickTapped();
  },
});
