import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';

type ToastCardProps = {
  message: ReactNode;
  icon?: ReactNode;
  iconRight?: ReactNode;
  mutedMessage?: string;
  numberOfLines?: number;
  isDanger?: boolean;
  onPress?: () => void;
};

/** The toasts that hold more than a line of text: callers put icons and links in the usual colours into them. */
export const ToastCard = ({
  message,
  icon,
  iconRight,
  mutedMessage,
  numberOfLines,
  isDanger = false,
  onPress,
}: ToastCardProps) => {
  const { colors, styles: atoms } = useTheme();
  return (
    <Press
      accessibilityRole={onPress ? 'button' : 'text'}
      disabled={!onPress}
      onPress={onPress}
      style={[
        styles.card,
        atoms.roundedLg,
        atoms.border,
        atoms.shadow,
        { backgroundColor: isDanger ? colors.bgLightRed : colors.bgElevated },
      ]}
    >
      {icon}
      <View style={styles.texts}>
        <Text2
          size="sm"
          weight="medium"
          color={isDanger ? 'danger' : 'default'}
          numberOfLines={numberOfLines}
        >
          {message}
        </Text2>
        {mutedMessage && (
          <Text2 size="sm" color="muted">
            {mutedMessage}
          </Text2>
        )}
      </View>
      {iconRight}
    </Press>
  );
};

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 12, paddingHorizontal: 16 },
  texts: { flexShrink: 1 },
});
