import type { PropsWithChildren } from 'react';
import { Pressable } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/app/analytics/quibTracking';
import { useQuibLinkHelpers } from '@/app/contexts/QuibLinkHelpers';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/navigation/useNavigationMethods';
import { hasBottomBorder, type ThreadPosition } from '../thread/threadLine';

/** The frame of a drawn quib: a touch that nothing inside takes opens the quib's thread. */
export const QuibContainer = ({
  hash,
  children,
  isFocusedQuib = false,
  threadPosition,
  hideBottomBorder = false,
}: PropsWithChildren<{
  hash: string;
  isFocusedQuib?: boolean;
  threadPosition?: ThreadPosition;
  hideBottomBorder?: boolean;
}>) => {
  const { styles } = useTheme();
  const push = usePush();
  const trackQuibClick = useTrackQuibClick();
  const { shouldLinkToQuib } = useQuibLinkHelpers();

  const openThread = () => {
    if (!shouldLinkToQuib({ quibHash: hash })) return;
    trackQuibClick({ type: QuibClickType.Quib });
    push('Quib', { quibHash: hash });
  };
  const isSeparated = !hideBottomBorder && (isFocusedQuib || hasBottomBorder(threadPosition));
  // Not an element of its own for screen readers, which would then see none of the controls inside.
  return (
    <Pressable accessible={false} onPress={openThread} style={isSeparated && styles.borderB}>
      {children}
    </Pressable>
  );
};
