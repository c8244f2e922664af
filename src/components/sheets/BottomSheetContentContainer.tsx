import type { ReactNode } from 'react';
import { Platform, type StyleProp, View, type ViewStyle } from 'react-native';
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
  // Android's keyboard covers the bottom of the sheet by as much as the inset.
  const isInsetCovered = Platform.OS === 'ios' && isVisible;
  return (
    <View
      style={[
        {
          minHeight: 120,
          paddingHorizontal: sizes.s4,
          paddingTop: sizes.s2,
          paddingBottom: (isInsetCovered ? 0 : bottom) + sizes.s2,
        },
        style,
      ]}
    >
      {children}
    </View>
  );
};
