/*
 * Draws the icon that replaces the heart on the like button, picked by the quib's `LikeIcon`
 * value. `AlternativeLikeIcon` looks the value up in `icons`, turns the liked state into two theme
 * colors and a `fill` flag, and passes the same props to whichever component it finds. Those
 * components share `LikeIconProps` but use different parts of it: some change only their color,
 * one swaps images, and one switches from a plain color to gradients.
 */
import { Image } from 'expo-image';
import type { ComponentType } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import nounGlassSource from '@/assets/images/noun-glass.png';
import nounGlassFillSource from '@/assets/images/noun-glass-fill.png';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { letterPaths } from './letterPaths';
import { LikeIcon } from './likeIconType';

type LikeIconProps = {
  color: string;
  alternateColor: string;
  width: number;
  height: number;
  style?: StyleProp<ViewStyle>;
  /** The quib is liked. */
  fill: boolean;
};

/**
 * Shows the liked state through `color` alone; `fill` and `alternateColor` are accepted because
 * the icons share one props type, but not read.
 */
const LettersIcon = ({
  letters,
  color,
  width,
  height,
  style,
}: LikeIconProps & { letters: keyof typeof letterPaths }) => (
  <View style={style}>
    <Svg width={width} height={height} viewBox="0 0 24 24" fill={color}>
      <Path d={letterPaths[letters]} />
    </Svg>
  </View>
);

const GNIcon = (props: LikeIconProps) => <LettersIcon letters="GN" {...props} />;
const GAIcon = (props: LikeIconProps) => <LettersIcon letters="GA" {...props} />;
const RMIcon = (props: LikeIconProps) => <LettersIcon letters="RM" {...props} />;
const FMIcon = (props: LikeIconProps) => <LettersIcon letters="FM" {...props} />;
const GMIcon = (props: LikeIconProps) => <LettersIcon letters="GM" {...props} />;
const WOWOWIcon = (props: LikeIconProps) => <LettersIcon letters="WOWOW" {...props} />;

/**
 * The colors come from the image files, so the theme colors have no effect here and `fill` chooses
 * between the two images.
 */
const NounGlassIcon = ({ width, height, style, fill }: LikeIconProps) => (
  <View style={style}>
    <Image
      accessibilityLabel=""
      source={fill ? nounGlassFillSource : nounGlassSource}
      style={{ width, height }}
    />
  </View>
);

/** Three quarter circles around the lower left corner, from the outside in. */
const arcs = [
  { path: 'M5 5a14 14 0 0 1 14 14h-3.6A10.4 10.4 0 0 0 5 8.6Z', from: '#8754C9', to: '#FF4000' },
  { path: 'M5 9.7a9.3 9.3 0 0 1 9.3 9.3h-3.6A5.7 5.7 0 0 0 5 13.3Z', from: '#FF9901', to: '#FFD500' },
  { path: 'M5 14.4A4.6 4.6 0 0 1 9.6 19H5Z', from: '#01DA40', to: '#00AAFF' },
];

/**
 * Gradients are linked to arcs through ids built from the `from` color without its "#": '#8754C9'
 * defines `arc8754C9`, which the path uses as `url(#arc8754C9)`. The `from` colors are also React
 * keys, so they have to stay distinct. When not filled, the arcs all take `color` and no gradients
 * are defined.
 */
const RainbowWalletIcon = ({ color, width, height, style, fill }: LikeIconProps) => (
  <View style={style}>
    <Svg width={width} height={height} viewBox="0 0 24 24">
      {fill && (
        <Defs>
          {arcs.map(({ from, to }) => (
            <LinearGradient key={from} id={`arc${from.slice(1)}`} x1="0" y1="1" x2="0" y2="0">
              <Stop offset="0" stopColor={from} />
              <Stop offset="1" stopColor={to} />
            </LinearGradient>
          ))}
        </Defs>
      )}
      {arcs.map(({ path, from }) => (
        <Path key={from} d={path} fill={fill ? `url(#arc${from.slice(1)})` : color} />
      ))}
    </Svg>
  </View>
);

/**
 * The second path is the band, drawn over the first, so the order of the two matters.
 */
const DegenHatIcon = ({ color, alternateColor, width, height, style }: LikeIconProps) => (
  <View style={style}>
    <Svg width={width} height={height} viewBox="0 0 24 24">
      <Path
        d="M7 5.5q5-1.6 10 0l-.7 10.1c3 .1 5 .4 5 1.1 0 1.2-4.2 2.1-9.3 2.1s-9.3-.9-9.3-2.1c0-.7 2-1 5-1.1Z"
        fill={color}
      />
      <Path d="M7.5 12.4q4.5 1.300 9 0l-.2 3q-4.300 1.200-8.600 0Z" fill={alternateColor} />
    </Svg>
  </View>
);

const icons: Partial<Record<LikeIcon, ComponentType<LikeIconProps>>> = {
  [LikeIcon.GN]: GNIcon,
  [LikeIcon.GA]: GAIcon,
  [LikeIcon.NounGlasses]: NounGlassIcon,
  [LikeIcon.RM]: RMIcon,
  [LikeIcon.WOWOW]: WOWOWIcon,
  [LikeIcon.RainbowWallet]: RainbowWalletIcon,
  [LikeIcon.Degen]: DegenHatIcon,
  [LikeIcon.FM]: FMIcon,
};

/** Replaces the heart for quibs with a custom like icon. */
export const AlternativeLikeIcon = ({ likeIcon, reacted }: { likeIcon: LikeIcon; reacted: boolean }) => {
  const { colors } = useTheme();
  // A value without an entry in `icons` falls back to the GM letters instead of failing.
  const Icon = icons[likeIcon] ?? GMIcon;
  return (
    <Icon
      width={24}
      height={24}
      style={styles.centred}
      color={reacted ? colors.textLikedSpecial : colors.feedMutedIcon}
      alternateColor={reacted ? colors.textLikedSpecialAlternate : colors.bgAppStart}
      fill={reacted}
    />
  );
};

/**
 * The horizontal margins make a 24 wide icon take up 24 - 6 - 2 = 16, the same as `iconSize` in
 * the action button, so the count beside it stays in place.
 */
const styles = StyleSheet.create({
  // Larger than the heart, but centred on its box so that the layout doesn't shift.
  centred: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: -sizes.s1,
    marginLeft: -6,
    marginRight: -2,
  },
});
