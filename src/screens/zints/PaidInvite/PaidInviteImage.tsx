/*
 * Draws the invite picture as an SVG in the theme's colours, as decoration hidden from screen
 * readers. Shapes are painted in order, so the box comes after the card and covers its lower edge.
 * The viewBox keeps its proportions: at a height of 141, half of 282, everything is drawn at half
 * size and centred in the width.
 */
import Svg, { G, Path, Rect } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A card rising out of a box. Shrinks to fit a short screen. */
export const PaidInviteImage = () => {
  const { colors } = useTheme();
  return (
    <Svg width={291} height="100%" viewBox="0 0 291 282" aria-hidden>
      <Path
        d="M40 84C66 40 128 44 176 50s98 30 102 86-34 104-96 114S44 244 22 186c-14-36-2-70 18-102Z"
        fill={colors.actionPrimary}
        opacity={0.4}
      />
      <G stroke={colors.textDefault} strokeWidth={3} strokeLinecap="round" strokeLinejoin="round">
        <Path d="M146 10v24M100 22l12 20M192 22l-12 20" />
        <G transform="rotate(-6 146 126)">
          <Rect x={92} y={60} width={108} height={136} rx={14} fill={colors.actionPrimary} />
          <Path
            d="M118 146v-30a28 28 0 0 1 56 0v30h-15v-30a13 13 0 0 0-26 0v30Z"
            fill={colors.textLight}
            stroke="none"
          />
        </G>
        <Path
          d="M70 176h152v84a10 10 0 0 1-10 10H80a10 10 0 0 1-10-10ZM70 176l-26 30h26M222 176l26 30h-26"
          fill={colors.bgAppStart}
        />
        <Path d="M126 206h40" stroke={colors.textFaint} />
      </G>
    </Svg>
  );
};
