/*
 * Draws a full-width row with a fixed notice in place of a quib, and takes no props because
 * nothing of the quib is shown.
 */
import { View } from 'react-native';
import { Text } from '@/components/text/Text';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export const DeletedQuib = () => {
  const { colors, atoms } = useTheme();
  // Comes first in the style list below, so the muted colour and italics win.
  const textStyle = useQuibBodyTextStyle();
  return (
    <View
      style={[
        atoms.borderB,
        {
          width: '100%',
          zIndex: 1,
          paddingHorizontal: sizes.s3,
          paddingVertical: 14,
          backgroundColor: colors.bgAppStart,
        },
      ]}
    >
      <Text style={[textStyle, atoms.colorMuted, { fontStyle: 'italic' }]}>This quib has been deleted.</Text>
    </View>
  );
};
