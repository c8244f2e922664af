import { StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { type ThreadPosition, threadLine } from './threadLine';

/** The thread line through the avatar column, rendered behind a quib's row. */
export const QuibThreadLine = ({
  threadPosition,
  diameterOverride,
}: {
  threadPosition?: ThreadPosition;
  diameterOverride?: number;
}) => {
  const { colors } = useTheme();
  const { strokes, elbowLeft } = threadLine(threadPosition, diameterOverride);
  return (
    <>
      {strokes.map(stroke => (
        <Box key={stroke.top} style={[styles.stroke, { backgroundColor: colors.borderDefault }, stroke]} />
      ))}
      {elbowLeft !== undefined && (
        <Box style={[styles.elbow, { left: elbowLeft, borderColor: colors.borderDefault }]} />
      )}
    </>
  );
};

const lineWidth = 2;

const styles = StyleSheet.create({
  stroke: {
    position: 'absolute',
    width: lineWidth,
    marginLeft: -lineWidth / 2,
    // Rows often meet at fractional pixels, so overlap the next one to avoid a gap.
    marginBottom: -1,
    pointerEvents: 'none',
  },
  elbow: {
    position: 'absolute',
    top: sizes.s1,
    width: sizes.s8,
    height: sizes.s9,
    borderLeftWidth: lineWidth,
    borderBottomWidth: lineWidth,
    borderBottomLeftRadius: 12,
    pointerEvents: 'none',
  },
});
