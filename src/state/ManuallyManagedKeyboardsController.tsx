import type { PropsWithChildren } from 'react';
import { KeyboardProvider } from 'react-native-keyboard-controller';

/** Screens avoid the keyboard themselves. */
export const ManuallyManagedKeyboardsControllerProvider = ({ children }: PropsWithChildren) => (
  <KeyboardProvider enabled={false} statusBarTranslucent>
    {children}
  </KeyboardProvider>
);
