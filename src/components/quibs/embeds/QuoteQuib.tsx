/*
 * Renders a quib embedded in another one, in a slim layout with a small media square beside the
 * words or a full layout with the media below them. The quib is read through the global cache
 * first, and a deleted one ends in a short notice. Otherwise the text, frames and invites are
 * worked out once and placed by the chosen layout. Both layouts sit in one pressable that opens
 * the thread, and both show media only when the quib has images or a video, not both.
 */
import { StyleSheet } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useGloballyCachedQuib } from '@/api/quibs/quibs';
import type { QuibEmbeds, VideoEmbed } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Press } from '@/components/buttons/Press';
import { QuibAvatar } from '@/components/images/QuibAvatar';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { VellomireFrameAttachment } from '@/components/miniApps/olderFrames/VellomireFrameAttachment';
import { Text } from '@/components/text/Text';
import { Text2 } from '@/components/text/Text2';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { useUserAppContext } from '@/state/UserAppContext';
import { getMinutesSecondsFromMilliseconds } from '@/utilities/numbers';
import { QuibUsernameAndTimestamp } from '../header/QuibUsernameAndTimestamp';
import { useOpenThread } from '../useOpenThread';
import { GroupInviteAttachment } from './GroupInviteAttachment';
import { ImageAttachments } from './ImageAttachments';
import { PlaySymbol } from './PlaySymbol';
import { quotedText } from './quotedText';
import { VideoAttachment } from './VideoAttachment';

/**
 * The faint colour is used for placeholders, not for the quib's own words.
 */
const QuotedWords = ({ text, lines, isFaint }: { text: string; lines: number; isFaint: boolean }) => {
  const { colors } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  return (
    <Text
      numberOfLines={lines}
      style={[textStyle, { color: isFaint ? colors.textFaint : colors.textDefault }]}
    >
      {text}
    </Text>
  );
};

/** A video too small to play inline: its thumbnail and duration. */
const VideoSquare = ({ video: { thumbnailUrl, duration } }: { video: VideoEmbed }) => {
  const { colors } = useTheme();
  return (
    <>
      <SimplerRemoteImage uri={thumbnailUrl} width={80} height={80} />
      <Box style={styles.play}>
        <PlaySymbol diameter={36} />
      </Box>
      <Text2
        size="2xs"
        weight="semibold"
        color="light"
        style={[styles.duration, { backgroundColor: colors.bgDirectQuibsImagePreview }]}
      >
        {getMinutesSecondsFromMilliseconds(duration ?? 0)}
      </Text2>
    </>
  );
};

/**
 * The slim layout's 80 by 80 preview. Images win a square only when there is no video; a video
 * needs both a thumbnail and a duration.
 */
const MediaSquare = ({ images = [], videos = [] }: Partial<QuibEmbeds>) => {
  const theme = useTheme();
  // Only the first video is considered; further ones are not shown in a quote.
  const [video] = videos;
  const containerStyle = [styles.square, theme.atoms.border];
  if (images.length && !video) {
    return (
      <Box style={containerStyle}>
        <ImageAttachments
          images={images}
          compactQuoteQuibMode
          quoteQuibMode
          shouldFadeIn={false}
          focusedQuibMode={false}
        />
      </Box>
    );
  }
  // Reached with a video, or with no media at all. Images next to a video, a missing thumbnail and
  // a duration of 0 all give no square, and the words then take the full width.
  if (images.length || !video?.thumbnailUrl || !video.duration) return null;
  return (
    <Box style={containerStyle}>
      <VideoSquare video={video} />
    </Box>
  );
};

const FullMedia = ({ quib: { hash, embeds } }: { quib: QuibRecord }) => {
  const theme = useTheme();
  const { images = [], videos = [] } = embeds ?? {};
  const [video] = videos;
  // The comparison with 0 binds first, so this asks whether "has images" equals "has a video". Two
  // images and a video give true === true and nothing is drawn; two images alone give true ===
  // false and go on.
  if (images.length > 0 === !!video) return null;
  return (
    <Box style={[styles.media, theme.atoms.borderT]}>
      {video ? (
        <VideoAttachment video={video} quibHash={hash} quoteQuibMode />
      ) : (
        <ImageAttachments
          images={images}
          compactQuoteQuibMode={false}
          quoteQuibMode
          shouldFadeIn={false}
          focusedQuibMode={false}
        />
      )}
    </Box>
  );
};

/** A quib inside another one; a tap opens its thread. */
export const QuoteQuib = ({
  quib: quoted,
  enforceSlimUrlEmbedRender = false,
  variant = 'default',
}: {
  quib: QuibRecord;
  enforceSlimUrlEmbedRender?: boolean;
  /**
   * Reaches the header only in the slim layout; the full one passes undefined.
   */
  variant?: 'default' | 'direct-quib';
}) => {
  // The prop serves as the fallback. Everything below reads quib rather than quoted, so that the
  // text, the deleted state and the opened thread agree with each other.
  const quib = useGloballyCachedQuib({ fallback: quoted });
  const openThread = useOpenThread();
  const trackQuibClick = useTrackQuibClick();
  const { regularQuibByteLimit } = useUserAppContext();
  const { author, timestamp, channel, deleted } = quib;
  const { images = [], videos = [], urls = [], groupInvites = [] } = quib.embeds ?? {};

  // Keep this return below all the hooks, since React needs the same hooks on each render and a
  // quib can become deleted while mounted. The notice has no Press, so it opens nothing.
  if (deleted) {
    return (
      <Box style={styles.deleted}>
        <QuotedWords isFaint text="This quib has been deleted." lines={1} />
      </Box>
    );
  }

  const isSlim = enforceSlimUrlEmbedRender;
  const frames = urls.filter(({ openGraph }) => openGraph.frame);
  const text = quotedText(quib, regularQuibByteLimit);
  // Counts what a quote can stand for without words. A quib with none of these, for example one
  // that holds just another quote and yields no text, is treated as empty.
  const isEmpty = !text && !images.length && !videos.length && !frames.length && !groupInvites.length;
  // An empty quib gets a faint "Show more..." as something to tap. With media but no text, no
  // words are made at all.
  const words = (isEmpty || text) && (
    <QuotedWords text={text || 'Show more...'} isFaint={isEmpty} lines={isSlim ? 4 : 5} />
  );
  // Built once for both layouts; only the slim one hides the button.
  const invites = groupInvites.map((groupInvite, index) => (
    <GroupInviteAttachment
      // biome-ignore lint/suspicious/noArrayIndexKey: an invite can appear twice
      key={`${groupInvite.inviteCode}-${index}`}
      groupInvite={groupInvite}
      slim
      hideButton={isSlim}
    />
  ));

  const open = () => {
    trackQuibClick({ type: QuibClickType.QuotedQuib });
    openThread(quib);
  };
  // The pressable is not an accessibility element itself, because that would merge its content
  // into one item and hide the inner controls from screen readers.
  return (
    <Press
      accessible={false}
      accessibilityRole="none"
      hitSlop={0}
      pressedStyle={null}
      onPress={open}
      style={isSlim ? styles.slim : styles.full}
    >
      <Box style={[styles.header, styles.inset]}>
        <Box style={styles.avatar}>
          <QuibAvatar user={author} avatarDiameter={20} />
        </Box>
        <Box style={styles.authorLine}>
          <QuibUsernameAndTimestamp
            zun={author.zun}
            username={author.username}
            timestamp={timestamp}
            channel={channel}
            variant={isSlim ? variant : undefined}
          />
        </Box>
      </Box>
      {isSlim ? (
        <Box style={[styles.body, styles.inset, styles.lastInset]}>
          <MediaSquare images={images} videos={videos} />
          <Box style={styles.words}>
            {words}
            {invites}
          </Box>
        </Box>
      ) : (
        <>
          <Box style={[styles.inset, styles.lastInset]}>{words}</Box>
          <FullMedia quib={quib} />
          {(frames.length > 0 || invites.length > 0) && (
            <Box style={[styles.inset, styles.lastInset]}>
              {frames.map(
                ({ openGraph }) =>
                  openGraph.frame && (
                    <VellomireFrameAttachment
                      key={openGraph.url}
                      frame={openGraph.frame}
                      frameUrl={openGraph.url}
                      openGraph={openGraph}
                      quibHash={quib.hash}
                      quibZun={author.zun}
                      enforceSlimFrameEmbedRender
                    />
                  ),
              )}
              {invites}
            </Box>
          )}
        </>
      )}
    </Press>
  );
};

/**
 * The play offset centres the symbol by hand: (80 - 36) / 2 = 22. A change to the square or to the
 * symbol's diameter has to change it too.
 */
const styles = StyleSheet.create({
  slim: { minWidth: '100%' },
  full: { width: '100%' },
  inset: { paddingHorizontal: sizes.s3 },
  lastInset: { paddingBottom: 10 },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: 6, paddingTop: sizes.s2 },
  avatar: { marginTop: 1 },
  authorLine: { flex: 1 },
  body: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, paddingTop: 2 },
  words: { flex: 1 },
  media: { width: '100%' },
  square: { width: 80, height: 80, borderRadius: 12, ...clipped },
  play: { position: 'absolute', top: 22, left: 22 },
  duration: {
    position: 'absolute',
    left: 4,
    bottom: 4,
    paddingHorizontal: sizes.s1,
    borderRadius: 6,
    ...clipped,
  },
  deleted: { padding: sizes.s3 },
});
