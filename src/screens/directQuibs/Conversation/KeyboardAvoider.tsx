import type { PropsWithChildren } from 'react';
import { KeyboardAvoidingView, Platform } from 'react-native';
import { KeyboardAvoidingView as AnimatedKeyboardAvoidingView } from 'react-native-keyboard-controller';
import { useReducedMotion } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardTracking } from '@/components/screen/useKeyboardTracking';
import { useTheme } from '@/components/theme/ThemeProvider';

/** Keeps the composer above the keyboard, and on iOS moves with it. Must be a direct child of the screen's frame. */
export const KeyboardAvoider = ({ children }: PropsWithChildren) => {
  const { atoms } = useTheme();
  const { top } = useSafeAreaInsets();
  const isAnimated = !useReducedMotion() && Platform.OS === 'ios';
  useKeyboardTracking(isAnimated);

  const props = { behavior: 'padding', keyboardVerticalOffset: top, style: atoms.flex1, children } as const;
  return isAnimated ? <AnimatedKeyboardAvoidingView {...props} /> : <KeyboardAvoidingView {...props} />;
};
