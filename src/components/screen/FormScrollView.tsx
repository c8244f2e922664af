import { KeyboardAwareScrollView, type KeyboardAwareScrollViewProps } from 'react-native-keyboard-controller';
import { useKeyboardTracking } from './useKeyboardTracking';

/** Scrolls the focused field clear of the keyboard. */
export const FormScrollView = (props: KeyboardAwareScrollViewProps) => {
  useKeyboardTracking();
  return <KeyboardAwareScrollView keyboardShouldPersistTaps="handled" {...props} />;
};
