/*
 * Draws a promotional card, a hero image above a caption with an arrow, that is a single press
 * target leading to the FeaturedFrames screen. The mini apps home shows it alone when there are no
 * favourites, and below the list while they fill less than two rows.
 */
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import heroSource from '@/assets/images/discover-frames-hero.jpg';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';

export const FeaturedFramesPromo = () => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  return (
    <Press
      hitSlop={0}
      onPress={() => push('FeaturedFrames')}
      style={[styles.card, atoms.roundedLg, { backgroundColor: colors.bgFaint }]}
      pressedStyle={atoms.opacity75}
    >
      <Image source={heroSource} accessibilityLabel="" style={styles.hero} />
      <View style={styles.caption}>
        <View style={atoms.flex1}>
          <Text2 size="lg" weight="semibold">
            Discover Frames
          </Text2>
          <Text2 weight="medium" color="muted">
            View Frames in Action
          </Text2>
        </View>
        <View style={[styles.arrow, { backgroundColor: colors.actionPrimary }]}>
          <Octicons name="arrow-right" size={21} color={colors.textLight} />
        </View>
      </View>
    </Press>
  );
};

/**
 * The card clips its children so that the image follows the rounded corners; without that its
 * square corners would stick out. The hero is half as high as it is wide, so 360 across gives 180.
 * The arrow's radius is half its side of 40, which makes it a circle.
 */
const styles = StyleSheet.create({
  card: { margin: sizes.s4, overflow: 'hidden' },
  hero: { width: '100%', aspectRatio: 2 },
  caption: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s4 },
  arrow: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
});
