import type { PropsWithChildren } from 'react';
import { ScrollView } from 'react-native';
import { pageStyles } from './pageStyles';

/**
 * The body of a step. Scrolls on small screens or with large text; tapping outside a field dismisses the
 * keyboard.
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
