import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A toast's container; a button if it has `onPress`. */
export const ToastBox = ({
  onPress,
  style,
  children,
}: {
  onPress?: () => void;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}) => {
  const { atoms } = useTheme();
  const look = [styles.box, atoms.roundedLg, atoms.shadow, style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Press onPress={onPress} style={look}>
      {children}
    </Press>
  );
};

const styles = StyleSheet.create({ box: { paddingVertical: sizes.s3, paddingHorizontal: sizes.s4 } });
