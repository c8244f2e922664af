import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ToastBox } from './ToastBox';

type ToastCardProps = {
  message: ReactNode;
  icon?: ReactNode;
  iconRight?: ReactNode;
  mutedMessage?: string;
  numberOfLines?: number;
  isDanger?: boolean;
  onPress?: () => void;
};

/** A card for toasts with rich content, such as icons and links in theme colours. */
export const ToastCard = ({
  message,
  icon,
  iconRight,
  mutedMessage,
  numberOfLines,
  isDanger = false,
  onPress,
}: ToastCardProps) => {
  const { colors, atoms } = useTheme();
  return (
    <ToastBox
      onPress={onPress}
      style={[
        styles.card,
        atoms.border,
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
    </ToastBox>
  );
};

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flexShrink: 1 },
});
