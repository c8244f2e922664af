/*
 * Draws a row's icon from a variant, a glyph and perhaps a channel's image. The variant selects a
 * pair of colours: one fills the disc, the other is handed to the glyph, which is a function for
 * that reason. Without an image, the disc stands alone.
 */
import { StyleSheet, View } from 'react-native';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { NotificationIconVariant, RowIcon } from './row';

/** The same in both themes. */
const variants: Record<NotificationIconVariant, { backgroundColor: string; color: string }> = {
  blue: { backgroundColor: '#c8e0fc', color: '#0969da' },
  brown: { backgroundColor: '#fcf2e6', color: '#a95f32' },
  red: { backgroundColor: '#facbd4', color: '#d51338' },
  green: { backgroundColor: '#bbf7d0', color: '#22c55e' },
  purple: { backgroundColor: '#e6e0f4', color: '#8565cb' },
  yellow: { backgroundColor: '#f4eddf', color: '#eca220' },
  gray: { backgroundColor: '#efefef', color: '#4c3a4e' },
};

/** A glyph on a coloured disc; with a channel's image, the disc is a badge on it. */
export const NotificationIcon = ({ variant, glyph, channelImageUrl }: RowIcon) => {
  // Needed only for the badge's border, which takes the app's background colour to set the disc
  // off from the picture.
  const { colors } = useTheme();
  const { backgroundColor, color } = variants[variant];
  // An empty address counts as no image, just like undefined.
  if (!channelImageUrl) return <View style={[styles.disc, { backgroundColor }]}>{glyph(color)}</View>;
  return (
    <View style={styles.pair}>
      <ChannelPicture
        imageUrl={channelImageUrl}
        diameter={28}
        fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
      />
      <View style={[styles.disc, styles.badge, { backgroundColor, borderColor: colors.bgAppStart }]}>
        {glyph(color)}
      </View>
    </View>
  );
};

/**
 * The badge is the same disc of 30, scaled by 14/15 to 28, the diameter of the picture. Scaling
 * shrinks it around its centre, by 1 on each side, which `right: -1` and the disc's `marginTop` of
 * 1 make up for: it ends flush with the right and bottom edges of the 44 by 40 pair. Changing one
 * of these numbers means changing the others.
 */
const styles = StyleSheet.create({
  disc: {
    width: 30,
    height: 30,
    marginTop: 1,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pair: { width: 44, height: 40 },
  badge: { position: 'absolute', top: 10, right: -1, borderWidth: 2, transform: [{ scale: 14 / 15 }] },
});
