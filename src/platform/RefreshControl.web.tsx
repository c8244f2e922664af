/*
 * Wraps a list and slides a spinner disc down over it when the user pulls at the top. Touch and
 * mouse share begin, move and end, while the wheel has its own path; both call place during the
 * pull and release afterwards, which asks for a refresh if the pull was long enough. Positions are
 * written straight to the disc's style, so a pull causes no render by itself. Listeners attach
 * once on mount, and effect events let them see the current props.
 */
import { type ComponentRef, useEffect, useEffectEvent, useRef } from 'react';
import { ActivityIndicator, type RefreshControlProps, StyleSheet, View } from 'react-native';
import { createWheelPull, pullDistance, pullThreshold } from './pull';

const discSize = 36;
const restingOffset = 24;

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  disc: {
    position: 'absolute',
    top: -discSize - 4,
    alignSelf: 'center',
    width: discSize,
    height: discSize,
    borderRadius: discSize / 2,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.2)',
  },
});

/** Pull-to-refresh for browsers, by touch, mouse or wheel at the top of the list. */
export const RefreshControl = ({
  refreshing,
  onRefresh,
  progressViewOffset = 0,
  progressBackgroundColor,
  tintColor,
  style,
  children,
}: RefreshControlProps) => {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const disc = useRef<ComponentRef<typeof View>>(null);

  const place = useEffectEvent((distance: number, isMoving: boolean) => {
    const element = disc.current as unknown as HTMLElement | null;
    if (!element) return;
    // During a refresh the distance is ignored and the disc rests at the threshold, so place(0,
    // false) hides it only when no refresh is running.
    const shown = refreshing ? pullThreshold : distance;
    // The browser keeps a layer for a paused spinner and updates it in every frame, so an idle one is taken out.
    const spinner = element.firstElementChild as HTMLElement;
    // Must be read before the opacity is written below. A disc that is already invisible may get
    // no transition, so its spinner is taken out directly.
    const isIdle = !shown && element.style.opacity === '0';
    if (shown) spinner.style.display = '';
    else if (isIdle && !element.getAnimations().length) spinner.style.display = 'none';
    // Assigned as a property, so each call replaces the handler of the one before, along with its
    // outdated distance.
    element.ontransitionend = () => {
      if (!shown) spinner.style.display = 'none';
    };
    element.style.transition = isMoving ? 'none' : 'transform 200ms ease, opacity 200ms ease';
    // Fades in over the first 24 pixels: 12 gives an opacity of 0.5, and 24 or more gives 1.
    element.style.opacity = String(Math.min(1, shown / restingOffset));
    element.style.transform = `translateY(${shown ? progressViewOffset + shown : 0}px)`;
  });
  const release = useEffectEvent((distance: number) => {
    if (distance >= pullThreshold && !refreshing) onRefresh?.();
    place(0, false);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: reposition the spinner when refreshing starts or ends
  useEffect(() => place(0, false), [refreshing]);

  useEffect(() => {
    const element = frame.current as unknown as HTMLElement | null;
    // The list is taken to be the first child, so the children must stay ahead of the disc.
    const list = element?.firstElementChild;
    if (!element || !list) return;
    const listeners = new AbortController();
    const blocking = { signal: listeners.signal, passive: false };
    const listen = <Name extends keyof HTMLElementEventMap>(
      name: Name,
      listener: (event: HTMLElementEventMap[Name]) => void,
    ) => element.addEventListener(name, listener, { signal: listeners.signal, passive: true });

    const isAtTop = () => list.scrollTop <= 0;
    let start: { x: number; y: number } | undefined;
    let distance = 0;

    const begin = (x: number, y: number) => {
      start = isAtTop() ? { x, y } : undefined;
      distance = 0;
    };
    const move = (event: Event, x: number, y: number) => {
      if (!start) return;
      const [aside, down] = [Math.abs(x - start.x), y - start.y];
      // Until a pull has begun, 3 pixels across and 10 down starts one, 3 and 4 waits for more,
      // and 12 and 10 gives up.
      if (!distance && (down < 6 || aside > down || !isAtTop())) {
        // Not a pull: the list is scrolling or a pager is being swiped.
        if (aside > 6 || down < -6) start = undefined;
        return;
      }
      distance = pullDistance(down);
      if (event.cancelable) event.preventDefault();
      place(distance, true);
    };
    const end = () => {
      if (start && distance) release(distance);
      start = undefined;
      distance = 0;
    };

    listen('touchstart', ({ touches: [touch] }) => touch && begin(touch.clientX, touch.clientY));
    const onTouchMove = (event: TouchEvent) => {
      const touch = event.touches[0];
      if (touch) move(event, touch.clientX, touch.clientY);
    };
    // The browser waits for a listener that may cancel the scroll, so it is only attached while a pull can start.
    const followScroll = () => {
      // Adding the same listener twice has no effect, so this can run on each scroll event.
      if (isAtTop()) element.addEventListener('touchmove', onTouchMove, blocking);
      else element.removeEventListener('touchmove', onTouchMove);
    };
    followScroll();
    list.addEventListener('scroll', followScroll, { signal: listeners.signal });
    listen('touchend', end);
    listen('touchcancel', end);
    // If the button is let go outside the element, the next mousemove without a pressed button
    // ends the pull.
    listen('mousedown', event => event.button === 0 && begin(event.clientX, event.clientY));
    element.addEventListener(
      'mousemove',
      event => (event.buttons ? move(event, event.clientX, event.clientY) : end()),
      blocking,
    );
    listen('mouseup', end);

    const turn = createWheelPull();
    let rest: ReturnType<typeof setTimeout> | undefined;
    listen('wheel', event => {
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return;
      const pulled = turn(event.deltaY, isAtTop(), event.timeStamp);
      clearTimeout(rest);
      if (!pulled) return;
      place(pulled, true);
      // A wheel sends no end event, so 150 ms without another one counts as letting go.
      rest = setTimeout(() => release(pulled), 150);
    });

    // The touchmove listener goes too, since its options carry the same signal.
    return () => {
      listeners.abort();
      clearTimeout(rest);
    };
  }, []);

  return (
    <View ref={frame} style={[style, styles.frame]}>
      {children}
      <View
        ref={disc}
        aria-hidden={!refreshing}
        style={[styles.disc, { backgroundColor: progressBackgroundColor, opacity: 0 }]}
      >
        <ActivityIndicator
          accessibilityLabel="Refreshing"
          size="small"
          color={tintColor}
          animating={refreshing}
          hidesWhenStopped={false}
        />
      </View>
    </View>
  );
};
