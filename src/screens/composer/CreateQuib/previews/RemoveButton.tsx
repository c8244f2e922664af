/*
 * Draws a round button with an x, placed absolutely over the top left corner of the preview that
 * holds it.
 */
import { StyleSheet } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { hitSlopLg } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type RemoveButtonProps = {
  /**
   * The button shows only a glyph, so this is what a screen reader has to tell an image from a
   * link or a video.
   */
  label: string;
  onPress: () => void;
  /** Sits on the corner instead of inside it, where a card has its text. */
  isOnCard?: boolean;
};

export const RemoveButton = ({ label, onPress, isOnCard }: RemoveButtonProps) => {
  const { colors } = useTheme();
  return (
    <Press
      accessibilityLabel={label}
      onPress={onPress}
      hitSlop={hitSlopLg}
      style={[
        styles.button,
        isOnCard && styles.onCard,
        { backgroundColor: colors.bgDirectQuibsImagePreview },
      ]}
    >
      <Octicons name="x" size={16} color={colors.textLight} />
    </Press>
  );
};

/**
 * A radius of 12 on a 24 by 24 box gives a full circle. onCard comes later in the style list, so
 * its negative offsets replace the inset ones.
 */
const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    top: sizes.s2,
    left: sizes.s2,
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  onCard: { top: -sizes.s1, left: -sizes.s3 },
});
