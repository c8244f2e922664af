import { type PropsWithChildren, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { globalPromptGuard } from './promptGuard';

const { subscribe, isTaken } = globalPromptGuard;

/** Hides the screens from a screen reader while a prompt covers them. */
export const BelowPrompts = ({ children }: PropsWithChildren) => (
  <View style={{ flex: 1 }} aria-hidden={useSyncExternalStore(subscribe, isTaken, isTaken)}>
    {children}
  </View>
);
