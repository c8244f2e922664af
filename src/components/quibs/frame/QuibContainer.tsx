/*
 * Wraps a quib in a pressable area and draws the line that separates it from the next one. A press
 * passes the link helper's check, is tracked and then opens the thread.
 */
import type { PropsWithChildren } from 'react';
import { Pressable } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useQuibLinkHelpers } from '@/state/QuibLinkHelpers';
import { hasBottomBorder, type ThreadPosition } from '../thread/threadLine';
import { useOpenThread } from '../useOpenThread';

/** A quib's container: a tap that no child handles opens the thread. */
export const QuibContainer = ({
  quib,
  children,
  isFocusedQuib = false,
  threadPosition,
  hideBottomBorder = false,
}: PropsWithChildren<{
  quib: QuibRecord;
  isFocusedQuib?: boolean;
  threadPosition?: ThreadPosition;
  hideBottomBorder?: boolean;
}>) => {
  const { atoms } = useTheme();
  const openThread = useOpenThread();
  const trackQuibClick = useTrackQuibClick();
  const { shouldLinkToQuib } = useQuibLinkHelpers();

  const press = () => {
    // The check comes before tracking, so a tap that leads nowhere isn't counted as a click.
    if (!shouldLinkToQuib({ quibHash: quib.hash })) return;
    trackQuibClick({ type: QuibClickType.Quib });
    openThread(quib);
  };
  // Hiding wins over both other conditions. Otherwise a focused quib has a border whatever its
  // thread position, and other quibs leave it to their position.
  const isSeparated = !hideBottomBorder && (isFocusedQuib || hasBottomBorder(threadPosition));
  // Not accessible itself, or screen readers would skip the controls inside.
  return (
    <Pressable accessible={false} onPress={press} style={isSeparated && atoms.borderB}>
      {children}
    </Pressable>
  );
};
