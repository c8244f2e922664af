import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import type { ColorToken } from '@/components/theme/colors';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { Toast } from './toastList';

const fills = new Map<string, ColorToken>([
  ['danger', 'actionDanger'],
  ['success', 'toastSuccess'],
  ['warning', 'toastWarning'],
]);

/** A line of white text on the colour of its kind. */
export const PlainToast = ({
  id,
  type = '',
  message,
  onPress,
  normalColor,
}: Toast & { normalColor: string }) => {
  const { colors, styles } = useTheme();
  const fill = fills.get(type);
  return (
    <Press
      accessibilityRole={onPress ? 'button' : 'text'}
      disabled={!onPress}
      onPress={() => onPress?.(id)}
      style={[
        styles.roundedLg,
        styles.shadow,
        { paddingVertical: 12, paddingHorizontal: 16, backgroundColor: fill ? colors[fill] : normalColor },
      ]}
    >
      <Text2 size="sm" color="light">
        {message}
      </Text2>
    </Press>
  );
};
