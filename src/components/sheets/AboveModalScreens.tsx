import type { PropsWithChildren } from 'react';
import { Platform, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { FullWindowOverlay } from 'react-native-screens';

/** On iOS a modal screen covers the app's root view. This renders a sheet above it. */
export const AboveModalScreens = ({ isNeeded, children }: PropsWithChildren<{ isNeeded: boolean }>) => {
  if (!isNeeded || Platform.OS !== 'ios') return children;
  return (
    <FullWindowOverlay>
      <GestureHandlerRootView style={StyleSheet.absoluteFill}>{children}</GestureHandlerRootView>
    </FullWindowOverlay>
  );
};
