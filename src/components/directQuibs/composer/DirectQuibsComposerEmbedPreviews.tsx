/*
 * Turns the metadata of a message's links into one small preview above the composer's field. While
 * loading it shows a line of text; afterwards it picks a single item by a fixed priority, and
 * renders nothing if there is none. The strip around the content animates on mounting, so it plays
 * once when the strip appears and not again when the loading text gives way to the preview.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import type { DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { fullWidth } from '@/components/images/fullWidth';
import { getImageAspectRatio } from '@/components/images/imageAddresses';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { GroupInviteAttachment } from '@/components/quibs/embeds/GroupInviteAttachment';
import { QuoteQuib } from '@/components/quibs/embeds/QuoteQuib';
import { OpenGraphQuibAttachment } from '@/components/quibs/links/OpenGraphQuibAttachment';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnMount } from '@/utilities/hooks';
import { DirectQuibVideoPreview } from '../media/DirectQuibVideoPreview';

const Card = ({ children }: PropsWithChildren) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={[styles.card, atoms.roundedLg, { backgroundColor: colors.bgAppStart }]}>{children}</View>
  );
};

/** The first thing that the links resolved to, if any. */
const previewOf = ({ quibs, groupInvites, urls, medias, videos }: DirectQuibMessageMetadata = {}) => {
  // The order of these tests is the priority: quib, group invite, web page, image, video. With two
  // pages and an image, only the first page is shown. Missing metadata falls back to an empty
  // object and so reaches the end.
  if (quibs?.[0])
    return (
      <Card>
        <QuoteQuib quib={quibs[0]} enforceSlimUrlEmbedRender />
      </Card>
    );
  if (groupInvites?.[0])
    return (
      <View style={styles.invite}>
        <GroupInviteAttachment groupInvite={groupInvites[0]} />
      </View>
    );
  if (urls?.[0])
    return (
      <Card>
        <OpenGraphQuibAttachment
          urlEmbed={urls[0]}
          variant="direct-quib"
          enforceSlimUrlEmbedRender
          disabled
          skipWrapperStyles
        />
      </Card>
    );
  if (medias?.[0]) {
    // The ratio comes from the image's recorded size, so the space is right before the file has
    // loaded; the style caps the height at 100.
    const { staticRaster, width: w, height: h } = medias[0];
    return (
      <SimplerRemoteImage
        uri={staticRaster}
        style={[styles.media, { aspectRatio: getImageAspectRatio({ w, h }) }]}
      />
    );
  }
  const video = videos?.[0];
  // The player needs both dimensions. A missing or zero one gives no preview, and the whole strip
  // stays away.
  if (!video?.width || !video.height) return undefined;
  const { sourceUrl, thumbnailUrl, width, height } = video;
  return (
    <DirectQuibVideoPreview
      url={sourceUrl}
      thumbnailUrl={thumbnailUrl}
      width={width}
      height={height}
      videoStyle={styles.media}
    />
  );
};

const Strip = ({ children }: PropsWithChildren) => {
  const { colors, dark } = useTheme();
  const opacity = useSharedValue(0);
  const offset = useSharedValue(50);
  // The strip rises from 50 points below its place on a spring, while the fade runs on its own 350
  // ms timing.
  useOnMount(() => {
    opacity.set(withTiming(1, { duration: 350 }));
    offset.set(withSpring(0, { stiffness: 450, damping: 30, mass: 1 }));
  });
  const entrance = useAnimatedStyle(() => ({
    opacity: opacity.get(),
    transform: [{ translateY: offset.get() }],
  }));
  // The outer view stays still and clips, so the rising strip doesn't cover the field beneath it.
  return (
    <View style={styles.clip}>
      <Animated.View
        style={[styles.strip, { backgroundColor: dark ? colors.bgElevated : colors.bgAppEnd }, entrance]}
      >
        {children}
      </Animated.View>
    </View>
  );
};

/** Shows above the field what a link in the text will look like. */
export const DirectQuibsComposerEmbedPreviews = ({
  isLoading,
  metadata,
}: {
  isLoading: boolean;
  metadata?: DirectQuibMessageMetadata;
}) => {
  // Loading takes precedence, so metadata passed at the same time is not shown.
  const content = isLoading ? (
    <Text2 size="sm" color="muted">
      Loading preview...
    </Text2>
  ) : (
    previewOf(metadata)
  );
  if (!content) return null;
  return (
    <RowBoundary rowKey="link-preview">
      <Strip>{content}</Strip>
    </RowBoundary>
  );
};

const styles = StyleSheet.create({
  clip: { overflow: 'hidden' },
  strip: { alignItems: 'center', padding: sizes.s2 },
  card: { width: '100%', overflow: 'hidden' },
  // The invite is a card already, with a margin above it.
  invite: { width: '100%', marginTop: -sizes.s2 },
  media: { ...fullWidth, maxHeight: 100, borderRadius: 12 },
});
