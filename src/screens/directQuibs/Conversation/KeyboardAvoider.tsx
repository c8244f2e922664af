import { useIsFocused } from '@react-navigation/native';
import { type PropsWithChildren, useEffect } from 'react';
import { KeyboardAvoidingView, Platform } from 'react-native';
import {
  KeyboardAvoidingView as AnimatedKeyboardAvoidingView,
  useKeyboardController,
} from 'react-native-keyboard-controller';
import { useReducedMotion } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme } from '@/components/theme/ThemeProvider';

/** Keeps the composer above the keyboard, and on iOS moves with it. Must be a direct child of the screen's frame. */
export const KeyboardAvoider = ({ children }: PropsWithChildren) => {
  const { styles } = useTheme();
  const { top } = useSafeAreaInsets();
  const isFocused = useIsFocused();
  const { setEnabled } = useKeyboardController();
  const isAnimated = !useReducedMotion() && Platform.OS === 'ios';

  // Keyboard tracking is off in the rest of the app.
  useEffect(() => {
    if (!isAnimated || !isFocused) return;
    setEnabled(true);
    return () => setEnabled(false);
  }, [isAnimated, isFocused, setEnabled]);

  const props = { behavior: 'padding', keyboardVerticalOffset: top, style: styles.flex1, children } as const;
  return isAnimated ? <AnimatedKeyboardAvoidingView {...props} /> : <KeyboardAvoidingView {...props} />;
};
