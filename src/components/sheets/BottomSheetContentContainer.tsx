import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { sizes } from '@/components/theme/sizes';
import { useKeyboardVisibility } from '@/utilities/useKeyboardVisibility';

/** The padded body of a sheet. */
export const BottomSheetContentContainer = ({
  children,
  style,
}: {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}) => {
  const { bottom } = useSafeAreaInsets();
  const { isVisible } = useKeyboardVisibility();
  return (
    <View
      style={[
        {
          minHeight: 120,
          paddingHorizontal: sizes.s4,
          paddingTop: sizes.s2,
          // A keyboard covers what the inset is for.
          paddingBottom: (isVisible ? 0 : bottom) + sizes.s2,
        },
        style,
      ]}
    >
      {children}
    </View>
  );
};
