import Svg, { Circle, Path } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/** Two speech bubbles, waiting for a conversation. */
export const EmptyChannelDrawing = () => {
  const { colors } = useTheme();
  return (
    <Svg width={132} height={96} viewBox="0 0 132 96" aria-hidden>
      <Path
        d="M70 30h46a14 14 0 0 1 14 14v22a14 14 0 0 1-14 14v14l-18-14H70a14 14 0 0 1-14-14V44a14 14 0 0 1 14-14z"
        fill={colors.bgMuted}
      />
      <Path
        d="M18 2h56a16 16 0 0 1 16 16v26a16 16 0 0 1-16 16H38L18 76V60A16 16 0 0 1 2 44V18A16 16 0 0 1 18 2z"
        fill={colors.actionSecondary}
      />
      {[29, 46, 63].map(x => (
        <Circle key={x} cx={x} cy={31} r={4.5} fill={colors.borderActionPrimary} />
      ))}
    </Svg>
  );
};
