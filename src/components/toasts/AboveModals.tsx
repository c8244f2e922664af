import type { PropsWithChildren } from 'react';
import { Platform } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';

// A screen reader must still reach the screen below. The library's browser types lack this prop.
const overlayProps = { unstable_accessibilityContainerViewIsModal: false };

/**
 * On iOS a modal screen covers the app's root view, and what should show above it needs an overlay. One that is empty
 * must not stay, because the next modal would cover it.
 */
export const AboveModals = ({ isEmpty, children }: PropsWithChildren<{ isEmpty: boolean }>) => {
  if (Platform.OS !== 'ios') return children;
  if (isEmpty) return null;
  return <FullWindowOverlay {...overlayProps}>{children}</FullWindowOverlay>;
};
