import { createContext, type PropsWithChildren, use } from 'react';
import { Platform } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { headerModeAtRest, headerModeOnScroll } from './headerMode';
import { useShell, useShellLayout } from './Shell';

const isIOS = Platform.OS === 'ios';

type ScrollHandler = (event: { contentOffset: { y: number }; velocity?: { y: number } }) => void;

/** A list's scroll handlers, run on the UI thread. */
type ScrollHandlers = {
  onBeginDrag?: ScrollHandler;
  onEndDrag?: ScrollHandler;
  onScroll?: ScrollHandler;
  onMomentumEnd?: ScrollHandler;
};

const ScrollContext = createContext<ScrollHandlers>({});

export const useScrollHandlers = () => use(ScrollContext);

const ScrollProvider = ({ children, ...handlers }: PropsWithChildren<ScrollHandlers>) => (
  <ScrollContext value={handlers}>{children}</ScrollContext>
);

/** Hides the home header on scroll down and reveals it on scroll up. */
export const MainScrollProvider = ({ children }: PropsWithChildren) => {
  const { headerMode, setMinimalShellMode } = useShell();
  const { headerHeight } = useShellLayout();
  const start = useSharedValue<{ y: number; mode: number } | null>(null);
  if (!headerMode || !setMinimalShellMode || !headerHeight) return children;

  const settle: ScrollHandler = ({ contentOffset: { y } }) => {
    'worklet';
    const drag = start.get();
    if (!drag) return;
    start.set(null);
    const mode = headerMode.get();
    setMinimalShellMode(headerModeAtRest(drag, { y, mode, headerHeight: headerHeight.get() }) === 1);
  };

  return (
    <ScrollProvider
      onBeginDrag={({ contentOffset: { y } }) => {
        'worklet';
        start.set({ y, mode: headerMode.get() });
      }}
      onScroll={({ contentOffset: { y } }) => {
        'worklet';
        const drag = start.get();
        if (!drag) {
          if (headerMode.get() !== 0 && y < headerHeight.get()) setMinimalShellMode(false);
          return;
        }
        const mode = headerModeOnScroll(drag, y, headerHeight.get());
        if (mode !== headerMode.get()) headerMode.set(mode);
      }}
      // On iOS, no momentum follows a drag that ends without speed. Android always sends the end of one, and may report
      // no speed for a short flick.
      onEndDrag={event => {
        'worklet';
        if (isIOS && !event.velocity?.y) settle(event);
      }}
      onMomentumEnd={settle}
    >
      {children}
    </ScrollProvider>
  );
};
