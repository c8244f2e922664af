/*
 * Draws the streak picture as an SVG in theme colors, hidden from screen readers. Days count from
 * 0, so a daysDone of 4 ticks days 0 to 3, while 0 ticks none and 7 ticks all.
 */
import Svg, { Circle, G, Path } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Each index also sets the position: circle centers run from 18 to 18 + 6 * 34 = 222, and with
 * radius 13 they span 5 to 235 of the 240 units.
 */
const days = [0, 1, 2, 3, 4, 5, 6];

/** A flame over a week whose first days are ticked off. */
export const StreakDrawing = ({ daysDone }: { daysDone: number }) => {
  const { colors } = useTheme();
  return (
    <Svg width={240} height={112} viewBox="0 0 240 112" aria-hidden>
      <Path
        d="M118 2c2 14 26 22 26 44a24 24 0 0 1-48 0c0-9 4-15 9-20 1 5 3 8 6 9-2-12 0-24 7-33z"
        fill={colors.actionPrimary}
      />
      <Path d="M120 38c3 7 11 10 11 19a11 11 0 0 1-22 0c0-8 8-11 11-19z" fill={colors.bgSheetBadge} />
      {days.map(day => (
        <G key={day} transform={`translate(${18 + day * 34} 96)`}>
          <Circle r={13} fill={day < daysDone ? colors.actionPrimary : colors.bgHighlightGray} />
          {day < daysDone && (
            <Path
              d="m-5 0 3.5 3.5 6.5-7"
              fill="none"
              stroke={colors.textLight}
              strokeWidth={2}
              strokeLinecap="round"
              strokeLinejoin="round"
            />
          )}
        </G>
      ))}
    </Svg>
  );
};
