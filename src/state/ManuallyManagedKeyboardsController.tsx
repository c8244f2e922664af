import type { PropsWithChildren } from 'react';
import { Platform } from 'react-native';
import { KeyboardProvider } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStateContext } from '@/utilities/createStateContext';
import { useBottomTab } from './BottomTab';

const extraOffset = Platform.OS === 'android' ? 8 : -8;

const useKeyboardOffset = () => {
  const { bottom } = useSafeAreaInsets();
  const { bottomTabBarHeight } = useBottomTab();
  return { keyboardVerticalOffset: bottom + bottomTabBarHeight + extraOffset };
};

const [KeyboardOffsetProvider, useManuallyManagedKeyboardController] = createStateContext<{
  keyboardVerticalOffset?: number;
}>(useKeyboardOffset, {});

/** Screens above the tab bar handle keyboard avoidance themselves, using this offset. */
export { useManuallyManagedKeyboardController };

export const ManuallyManagedKeyboardsControllerProvider = ({ children }: PropsWithChildren) => (
  <KeyboardProvider enabled={false} statusBarTranslucent>
    <KeyboardOffsetProvider>{children}</KeyboardOffsetProvider>
  </KeyboardProvider>
);
