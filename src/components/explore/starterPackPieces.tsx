import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { StarterPackIcon } from '@/components/glyphs/drawings';
import { useTheme } from '@/components/theme/ThemeProvider';

/** What stands for a pack's picture. */
export const StarterPackTile = ({ size, iconSize }: { size: number; iconSize: number }) => {
  const { colors, atoms } = useTheme();
  return (
    <View
      style={[styles.tile, atoms.roundedLg, { width: size, height: size, backgroundColor: colors.bgHover }]}
    >
      <StarterPackIcon size={iconSize} />
    </View>
  );
};

const cards = [
  { x: 42, angle: -14, opacity: 0.45 },
  { x: 138, angle: 14, opacity: 0.45 },
  { x: 90, angle: 0, opacity: 1 },
];

/** Three fanned profile cards, for the brand colour's background. */
export const StarterPackArt = ({ height }: { height: number }) => {
  const { colors } = useTheme();
  return (
    <Svg aria-hidden width={height * 2} height={height} viewBox="0 0 240 120">
      {cards.map(({ x, angle, opacity }) => (
        <G key={x} opacity={opacity} transform={`translate(${x} ${angle ? 24 : 14}) rotate(${angle} 30 42)`}>
          <Rect width={60} height={84} rx={10} fill={colors.textLight} />
          <G fill={colors.actionPrimary}>
            <Circle cx={30} cy={25} r={9} />
            <Path d="M14 51a16 14 0 0 1 32 0z" />
            <Rect x={12} y={60} width={36} height={5} rx={2.5} opacity={0.5} />
            <Rect x={19} y={69} width={22} height={5} rx={2.5} opacity={0.25} />
          </G>
        </G>
      ))}
    </Svg>
  );
};

const styles = StyleSheet.create({ tile: { alignItems: 'center', justifyContent: 'center' } });
