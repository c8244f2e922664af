import type { ParamListBase, StackNavigationState } from '@react-navigation/native';
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { describeChange } from './describeChange';

type StackProps = {
  state: StackNavigationState<ParamListBase>;
  descriptors: Record<string, { options: NativeStackNavigationOptions }>;
  children: ReactNode;
};

type Top = { keys: string[]; screen?: HTMLElement; options: NativeStackNavigationOptions };

let hasBrowserSlid = false;
// Some browsers slide the page themselves when it is swiped back.
window.addEventListener('popstate', event => {
  hasBrowserSlid = event.hasUAVisualTransition;
});

const shouldMove = ({ animation }: NativeStackNavigationOptions) => {
  const isSecondSlide = hasBrowserSlid;
  hasBrowserSlid = false;
  return (
    animation !== 'none' &&
    !isSecondSlide &&
    // Before the first tap, only a link can have opened the screen: the app starts with it.
    navigator.userActivation?.hasBeenActive !== false &&
    !matchMedia('(prefers-reduced-motion: reduce)').matches
  );
};

const offScreen = ({ animation, presentation = 'card' }: NativeStackNavigationOptions) =>
  animation === 'slide_from_bottom' || presentation !== 'card' ? 'translateY(100%)' : 'translateX(100%)';

const timingOf = ({ animationDuration = 150 }: NativeStackNavigationOptions) => ({
  duration: animationDuration,
  easing: 'ease-out',
});

/** Sets a moving screen off from the one below, whose colour it shares. */
const edge = '0 0 0 1px rgb(128 128 128 / 25%), 0 0 32px rgb(0 0 0 / 25%)';

const slideIn = (screen: HTMLElement, options: NativeStackNavigationOptions, covered: HTMLElement) => {
  covered.style.visibility = 'inherit';
  screen.style.boxShadow = edge;
  const motion = screen.animate({ transform: [offScreen(options), 'none'] }, timingOf(options));
  motion.onfinish = () => {
    covered.style.visibility = '';
    screen.style.boxShadow = '';
  };
};

const slideOut = (screen: HTMLElement, options: NativeStackNavigationOptions) => {
  screen.inert = true;
  screen.ariaHidden = 'true';
  screen.style.boxShadow = edge;
  // From where it is: it may still be sliding in.
  const motion = screen.animate({ transform: offScreen(options) }, timingOf(options));
  motion.onfinish = () => screen.remove();
};

/** The element around the screens. The one before it only measures their size. */
const findStack = (frame: HTMLElement | null) => frame?.lastElementChild as HTMLElement | undefined;

const SlidingScreens = ({ state, descriptors, children }: StackProps) => {
  const frame = useRef<HTMLDivElement>(null);
  const closed = useRef<HTMLElement[]>([]);
  const last = useRef<Top>(undefined);

  useLayoutEffect(() => {
    const stack = findStack(frame.current);
    if (!stack) return;
    // A field that takes the focus while it slides in would scroll what is around the stack, if that could scroll.
    stack.style.overflow = 'clip';
    // React would take a closed screen out of the page at once. It is done with the screen, so that only its picture
    // stays until it has slid away.
    stack.removeChild = screen => {
      closed.current.push(screen as Node as HTMLElement);
      return screen;
    };
  }, []);

  useLayoutEffect(() => {
    const keys = state.routes.map(({ key }) => key);
    const before = last.current;
    const change = describeChange(before?.keys ?? [], keys);
    for (const screen of closed.current.splice(0)) {
      if (change === 'closed' && screen === before?.screen && shouldMove(before.options))
        slideOut(screen, before.options);
      else screen.remove();
    }
    const screens = [...(findStack(frame.current)?.children ?? [])] as HTMLElement[];
    const screen = screens.findLast(({ inert }) => !inert);
    const options = descriptors[keys.at(-1) ?? '']?.options ?? {};
    if (change === 'opened' && screen && before?.screen && shouldMove(options))
      slideIn(screen, options, before.screen);
    last.current = { keys, screen, options };
  });

  return (
    <div ref={frame} style={{ display: 'contents' }}>
      {children}
    </div>
  );
};

/** A stack's `layout`: screens slide in when they open and out when they close. */
export const slideScreens = (props: StackProps) => <SlidingScreens {...props} />;
