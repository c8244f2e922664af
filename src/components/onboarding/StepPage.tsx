import type { PropsWithChildren } from 'react';
import { ScrollView } from 'react-native';
import { pageStyles } from './pageStyles';

/**
 * What stands under a step's large title. It scrolls where the phone is too small for it, or the texts too large, and a
 * tap beside the fields closes the keyboard.
 */
export const StepPage = ({ children }: PropsWithChildren) => (
  <ScrollView
    alwaysBounceVertical={false}
    keyboardShouldPersistTaps="handled"
    contentContainerStyle={pageStyles.page}
  >
    {children}
  </ScrollView>
);
