import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { Toast } from './toastList';

const fills = new Map([
  ['danger', '#C4122F'],
  ['success', '#0B7A3B'],
  ['warning', '#8A5A00'],
]);

/** A line of white text on the colour of its kind. */
export const PlainToast = ({
  id,
  type = '',
  message,
  onPress,
  normalColor,
}: Toast & { normalColor: string }) => {
  const { styles } = useTheme();
  return (
    <Press
      accessibilityRole={onPress ? 'button' : 'text'}
      disabled={!onPress}
      onPress={() => onPress?.(id)}
      style={[
        styles.roundedLg,
        styles.shadow,
        { paddingVertical: 12, paddingHorizontal: 16, backgroundColor: fills.get(type) ?? normalColor },
      ]}
    >
      <Text2 size="sm" color="light">
        {message}
      </Text2>
    </Press>
  );
};
