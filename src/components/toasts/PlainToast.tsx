import { Text2 } from '@/components/text/Text2';
import type { ColorToken } from '@/components/theme/colors';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ToastBox } from './ToastBox';
import type { Toast } from './toastList';

const fills = new Map<Toast['type'], ColorToken>([
  ['danger', 'actionDanger'],
  ['success', 'toastSuccess'],
  ['warning', 'toastWarning'],
]);

/** A line of white text on the colour of the toast's type. */
export const PlainToast = ({ id, type, message, onPress, normalColor }: Toast & { normalColor: string }) => {
  const { colors } = useTheme();
  const fill = fills.get(type);
  return (
    <ToastBox
      onPress={onPress && (() => onPress(id))}
      style={{ backgroundColor: fill ? colors[fill] : normalColor }}
    >
      <Text2 size="sm" color="light">
        {message}
      </Text2>
    </ToastBox>
  );
};
