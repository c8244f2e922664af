/*
 * Renders what a bubble can hold besides text: an image, a video, quoted quibs, a link or frame,
 * and an announcement's button. Images and videos can carry the message's metadata over a shade,
 * while quibs and plain links share a card coloured by whether the message is the viewer's own.
 * Each embed works from the record it is given, and those that find nothing to show return null.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { PropsWithChildren, ReactNode } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { useDataSaver } from '@/account/DataSaver';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { RichAnnouncement } from '@/api/records/DirectQuibMessage';
import type { MediaRecord, UrlEmbed, VideoEmbed } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { fullWidth } from '@/components/images/fullWidth';
import { processMediasForRendering } from '@/components/images/imageAddresses';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { useLightBox } from '@/components/lightBox/LightBox';
import { QuoteQuib } from '@/components/quibs/embeds/QuoteQuib';
import { VideoPlayer } from '@/components/quibs/embeds/VideoPlayer';
import { videoAspectRatio } from '@/components/quibs/embeds/videoBox';
import { OpenGraphQuibAttachment } from '@/components/quibs/links/OpenGraphQuibAttachment';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { useOpenResolution } from '@/routing/useOpenResolution';
import { useAsyncFlag } from '@/utilities/hooks';
import { uniqueBy } from '@/utilities/uniqueBy';
import { DirectQuibFramePreview } from './DirectQuibFramePreview';
import { screenOfTarget } from './screenOfTarget';

/** `metadata` is drawn on the media when the message has no text to put it under. */
type OnMedia = { metadata?: ReactNode };

/**
 * Without metadata there is no shade either. The gradient stays clear down to about 79% of the
 * height, then darkens to 40% black at the bottom edge; on a picture 500 high it starts near 394.
 */
const MediaMetadata = ({ children }: PropsWithChildren) =>
  children && (
    <>
      <LinearGradient
        colors={['#00000000', '#00000020', '#00000066']}
        locations={[0.7882, 0.88, 1]}
        style={styles.shade}
      />
      {children}
    </>
  );

type ImageEmbedProps = OnMedia & { image: MediaRecord; shouldCapMaxHeight: boolean };

/** Takes its height from the record, so that nothing moves when the picture arrives. */
export const DirectQuibImageEmbed = ({ image, shouldCapMaxHeight, metadata }: ImageEmbedProps) => {
  const { colors } = useTheme();
  const { presentLightBox } = useLightBox();
  const { shouldLoadLowerQualityImages, mode } = useDataSaver();
  const isLowQuality = useAsyncFlag(shouldLoadLowerQualityImages, mode);
  const { staticRaster } = image;
  // The list holds one image or none, so a record without an address leaves picture undefined and
  // the embed renders nothing.
  const [picture] = processMediasForRendering({
    medias: staticRaster ? [{ ...image, staticRaster }] : [],
    pixelDensity: PixelRatio.get(),
    useLowQualityImages: isLowQuality,
  });
  if (!picture) return null;
  // A very wide picture is boxed at 4 to 1: at a width of 300, one of 10 to 1 gets a height of 75
  // instead of 30. A tall one of 0.5 would need 600 there and is held to 500, or to 160 when
  // capped.
  const box = { aspectRatio: Math.min(picture.aspectRatio, 4), maxHeight: shouldCapMaxHeight ? 160 : 500 };
  // The background fills the box until the picture has loaded. The light box gets this one image,
  // with a width of 0 when the record has none.
  return (
    <View>
      <Press
        accessibilityLabel="Open the image"
        hitSlop={0}
        pressedStyle={null}
        style={{ backgroundColor: colors.bgAppEnd }}
        onPress={() =>
          presentLightBox({ images: [{ ...picture, width: picture.width ?? 0 }], initialIndex: 0 })
        }
      >
        <SimplerRemoteImage
          uri={picture.thumbnail}
          style={[fullWidth, box]}
          lastResort={<Octicons name="image" size={24} color={colors.textFaint} style={styles.broken} />}
        />
      </Press>
      <MediaMetadata>{metadata}</MediaMetadata>
    </View>
  );
};

/**
 * The box's shape comes from the record, and the metadata follows the player so that it is drawn
 * on top.
 */
export const DirectQuibVideoEmbed = ({ video, metadata }: OnMedia & { video: VideoEmbed }) => (
  <View>
    <VideoPlayer
      quibHash="0x0"
      source={{ uri: video.sourceUrl }}
      aspectRatio={videoAspectRatio(video)}
      poster={video.thumbnailUrl}
      duration={video.duration}
      pauseOnOverlayClose
      hideMetadata
    />
    <MediaMetadata>{metadata}</MediaMetadata>
  </View>
);

/**
 * Hiding the overflow makes the content follow the card's rounded corners.
 */
const Card = ({ isOwn, children }: PropsWithChildren<{ isOwn: boolean }>) => {
  const { colors, atoms } = useTheme();
  const backgroundColor = isOwn ? colors.bgSelfDirectQuibEmbed : colors.bgDirectQuibEmbed;
  return <View style={[styles.card, atoms.border, { backgroundColor }]}>{children}</View>;
};

/**
 * Quoting a quib twice shows it once. This also keeps the React keys unique, as the hash is the
 * key.
 */
export const DirectQuibQuibEmbeds = ({ quibEmbeds, isOwn }: { quibEmbeds: QuibRecord[]; isOwn: boolean }) =>
  uniqueBy(quibEmbeds, quib => quib.hash).map(quib => (
    <Card key={quib.hash} isOwn={isOwn}>
      <QuoteQuib quib={quib} enforceSlimUrlEmbedRender variant="direct-quib" />
    </Card>
  ));

/**
 * Shows the first link and ignores the rest; an empty list renders nothing.
 */
export const DirectQuibURLEmbeds = ({
  urlEmbeds: [urlEmbed],
  isOwn,
}: {
  urlEmbeds: UrlEmbed[];
  isOwn: boolean;
}) => {
  if (!urlEmbed) return null;
  const { frame, url } = urlEmbed.openGraph;
  // Without a post URL the page is shown as an ordinary link card, even if it has a frame. The
  // preview gets the page's own address, and draws its own border and background instead of using
  // Card.
  if (frame?.postUrl) return <DirectQuibFramePreview frame={frame} frameUrl={url} />;
  return (
    <Card isOwn={isOwn}>
      <OpenGraphQuibAttachment
        urlEmbed={urlEmbed}
        enforceSlimUrlEmbedRender
        skipWrapperStyles
        variant="direct-quib"
      />
    </Card>
  );
};

export const DirectQuibRichAnnouncementCTA = ({ payload }: { payload: RichAnnouncement }) => {
  const { actionTitle: title, actionTarget: target } = payload;
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const navigation = useNavigationMethods();
  const openResolution = useOpenResolution();
  // A button needs both its title and its target. The check comes after the hooks, which must run
  // in the same order on every render.
  if (!title || !target) return null;

  const open = () => {
    trackEvent(SharedAmpEvent.ClickDirectQuibAnnouncementCTA, { title, target });
    // A target that matches a screen is opened inside the app, and any other goes to the in-app
    // browser. Nothing awaits the press, so a browser that fails to open is reported through
    // trackError.
    const screen = screenOfTarget(target);
    if (screen) openResolution(screen, navigation);
    else openInAppBrowser(target, { dismissButtonStyle: 'close', readerMode: false }).catch(trackError);
  };
  return (
    <Press withHaptic style={[styles.action, { backgroundColor: colors.actionPrimary }]} onPress={open}>
      <Text2 color="light" weight="semibold" align="center">
        {title}
      </Text2>
    </Press>
  );
};

/**
 * The shade covers the whole picture, so it must let touches through or the image below couldn't
 * be pressed.
 */
const styles = StyleSheet.create({
  shade: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  broken: { margin: 'auto' },
  card: { borderRadius: 8, overflow: 'hidden' },
  action: { minHeight: 44, justifyContent: 'center', paddingHorizontal: sizes.s3 },
});
