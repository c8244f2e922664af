/*
 * Draws a filled tick or an empty circle, both of one size so that toggling doesn't move the
 * layout.
 */
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';

export const SelectionMark = ({ isSelected }: { isSelected: boolean }) => {
  const { colors } = useTheme();
  return isSelected ? (
    <Octicons name="check-circle-fill" size={22} color={colors.textAction} />
  ) : (
    <Octicons name="circle" size={22} color={colors.textFaint} />
  );
};
