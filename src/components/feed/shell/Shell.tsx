import { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { createStateContext } from '@/utilities/createStateContext';

const useShellLayoutState = () => {
  const headerHeight = useSharedValue(0);
  return { headerHeight };
};

/** The measured height of the home header. */
export const [ShellLayoutContextProvider, useShellLayout] = createStateContext<
  Partial<ReturnType<typeof useShellLayoutState>>
>(useShellLayoutState, {});

const useShellState = () => {
  const headerMode = useSharedValue(0);
  return {
    headerMode,
    /** Replaces any running animation. */
    setMinimalShellMode: (isMinimal: boolean) => {
      'worklet';
      headerMode.set(withSpring(isMinimal ? 1 : 0, { duration: 250, overshootClamping: true }));
    },
  };
};

/** Whether the home header is hidden to give the feed the whole screen. */
export const [ShellContextProvider, useShell] = createStateContext<Partial<ReturnType<typeof useShellState>>>(
  useShellState,
  {},
);

export const useSetMinimalShellMode = () => useShell().setMinimalShellMode;

/** Takes plain numbers: an animated style only tracks the shared values that its own function reads. */
const moveUp = (headerMode = 0, headerHeight = 0) => {
  'worklet';
  return [{ translateY: -headerMode * headerHeight }];
};

export const useMinimalShellHeaderTransform = () => {
  const { headerMode } = useShell();
  const { headerHeight } = useShellLayout();
  return useAnimatedStyle(() => {
    const mode = headerMode?.get() ?? 0;
    return {
      pointerEvents: mode === 0 ? 'auto' : 'none',
      opacity: (1 - mode) ** 2,
      transform: moveUp(mode, headerHeight?.get()),
    };
  });
};

/** Lets a toast below the header move along with it. */
export const useMinimalShellHeaderToastTransform = () => {
  const { headerMode } = useShell();
  const { headerHeight } = useShellLayout();
  return useAnimatedStyle(() => ({ transform: moveUp(headerMode?.get(), headerHeight?.get()) }));
};
