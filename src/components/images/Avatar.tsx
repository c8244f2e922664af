/*
 * Renders a user's picture in a round disc, with a default picture when there is none or it fails.
 * Picture chooses between two image components and asks for a small resized version, while Avatar
 * adds the disc, the border and, when given a user to follow, the badge around it.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { WithFollowBadge } from './FollowBadge';
import {
  avatarImageUrl,
  defaultAvatarSource,
  defaultAvatarUrl,
  defaultThumbnailDiameter,
} from './imageAddresses';
import { RemoteImage } from './RemoteImage';
import { SimplerRemoteImage } from './SimplerRemoteImage';

/**
 * The badge settings have no effect unless allowFollowingUser is set.
 */
export type AvatarProps = {
  pfpUrl?: string;
  diameter?: number;
  /** Shows a follow badge for this user, unless already followed. */
  allowFollowingUser?: UserRecord;
  shouldFadeIn?: boolean;
  /** The avatar is on a highlighted row. */
  isHighlighted?: boolean;
  blockAnimated?: boolean;
  border?: boolean;
  useSimplerRemoteImageBase?: boolean;
  style?: StyleProp<ViewStyle>;
};

const Picture = ({
  pfpUrl,
  diameter,
  shouldFadeIn,
  blockAnimated = true,
  useSimplerRemoteImageBase,
}: AvatarProps & { diameter: number }) => {
  const { colors } = useTheme();
  // A diameter of 48 requests 96 by 96 pixels, as a still unless blockAnimated is false. A missing
  // or empty pfpUrl stays falsy here, and both branches below then show the default avatar.
  const sizedUri = pfpUrl && avatarImageUrl({ url: pfpUrl, diameter, isStill: blockAnimated });
  // This variant has no fallbackSource, so its last resort is a second image with the default
  // avatar.
  if (useSimplerRemoteImageBase) {
    return (
      <SimplerRemoteImage
        uri={sizedUri || defaultAvatarUrl}
        lastResort={<SimplerRemoteImage uri={defaultAvatarUrl} style={styles.picture} />}
        style={styles.picture}
      />
    );
  }
  // Failures go through two stages: first the default avatar, then a person glyph at half the
  // diameter.
  return (
    <RemoteImage
      uri={pfpUrl || undefined}
      sizedUri={sizedUri}
      fallbackSource={defaultAvatarSource}
      lastResort={<Octicons name="person-fill" size={diameter / 2} color={colors.textFaint} />}
      shouldFadeIn={shouldFadeIn}
      style={styles.picture}
    />
  );
};

export const Avatar = ({
  diameter = defaultThumbnailDiameter,
  allowFollowingUser,
  isHighlighted,
  border = true,
  style,
  ...props
}: AvatarProps) => {
  const { colors, atoms } = useTheme();
  // The caller's style goes on the outermost view, which is the disc without a badge and the
  // badge's wrapper with one. On both, a margin would count twice.
  const disc = (
    <Box
      style={[
        styles.disc,
        { width: diameter, height: diameter, borderRadius: diameter / 2, backgroundColor: colors.bgMuted },
        border && atoms.border,
        !allowFollowingUser && style,
      ]}
    >
      <Picture {...props} diameter={diameter} />
    </Box>
  );
  // The badge wraps the finished disc instead of sitting in it, since it sticks out past the edge.
  if (!allowFollowingUser) return disc;
  return (
    <WithFollowBadge
      user={allowFollowingUser}
      diameter={diameter}
      isHighlighted={isHighlighted}
      style={style}
    >
      {disc}
    </WithFollowBadge>
  );
};

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center', ...clipped },
  picture: { width: '100%', height: '100%' },
});
