import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { sizes } from '@/components/theme/sizes';

/** The padded body of a sheet. */
export const BottomSheetContentContainer = ({
  children,
  style,
}: {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}) => {
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        {
          minHeight: 120,
          paddingHorizontal: sizes.s4,
          paddingTop: sizes.s2,
          paddingBottom: bottom + sizes.s2,
        },
        style,
      ]}
    >
      {children}
    </View>
  );
};
