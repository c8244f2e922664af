/*
 * Draws the quoted message of a reply as a coloured bar, the sender with the message's age, up to
 * two lines of text and, for a photo, a thumbnail. DirectQuibReplyTo chooses the frame and whether
 * it can be pressed or dismissed, while Preview fills it. The same props go to both, and the flags
 * for composer and own bubble pick the colours.
 */
import { StyleSheet, View } from 'react-native';
import type { DirectQuibMessageMetadata, DirectQuibUserContext } from '@/api/records/DirectQuibMessage';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { getSpecificallySizedImageUrl } from '@/components/images/imageAddresses';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { formatTimeAgo } from '@/components/quibs/header/formatTimeAgo';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { resolveUsernameShort } from '@/utilities/userNames';
import { useTimeText } from '@/utilities/useTimeText';
import { previewText } from '../previewText';
import { DirectQuibAvatar } from './DirectQuibAvatar';

type DirectQuibReplyToProps = {
  directQuibMessageId: string;
  directQuibMessage: string;
  directQuibSender: DirectQuibUserContext;
  directQuibMetadata?: DirectQuibMessageMetadata;
  directQuibTimestamp: number;
  currentUserZun: number;
  /**
   * Adds margins and takes precedence over renderingInSelfDirectQuib for the background.
   */
  renderingInComposer?: boolean;
  /**
   * The reply's bubble belongs to the viewer, whoever wrote the quoted message.
   */
  renderingInSelfDirectQuib?: boolean;
  /**
   * Has an effect only when onPress is absent.
   */
  composerDismissReplyPress?: () => void;
  /**
   * Makes the whole quote one button and receives the id of the quoted message.
   */
  onPress?: (target: { messageId: string }) => void;
};

/**
 * The side of the square in layout units. The image is requested at twice that, 128 by 128, to
 * stay sharp on dense screens.
 */
const thumbnailSize = 64;

/** A photo is drawn beside its caption. */
const repliedText = ({ directQuibMessage: text, directQuibMetadata }: DirectQuibReplyToProps) => {
  // Only the first photo counts, here and for the thumbnail.
  const imageUrl = directQuibMetadata?.medias?.[0]?.staticRaster;
  // Without a photo in the metadata, previewText decides, and it also covers videos and bare image
  // addresses.
  if (!imageUrl) return previewText(text, directQuibMetadata);
  // An address followed by " At the lake" leaves "At the lake", and an address alone leaves an
  // empty text beside the thumbnail. Text that doesn't begin with the address is replaced by
  // "Photo".
  return text.startsWith(imageUrl) ? text.slice(imageUrl.length).trim() : 'Photo';
};

const Preview = (props: DirectQuibReplyToProps) => {
  const { directQuibSender: sender, renderingInComposer, renderingInSelfDirectQuib: isInOwn } = props;
  const { colors } = useTheme();
  const imageUrl = props.directQuibMetadata?.medias?.[0]?.staticRaster;
  // Compares the quoted sender with the viewer, so replying to oneself reads "You".
  const name = sender.zun === props.currentUserZun ? 'You' : resolveUsernameShort(sender);
  // Passed as a function so that the age can be worked out again while the quote stays on screen.
  const age = useTimeText(() => formatTimeAgo(props.directQuibTimestamp));
  const color = isInOwn ? colors.textSelfDirectQuibReplyUsername : colors.textDirectQuibReplyUsername;
  // Depends on the composer alone. Quotes in bubbles share one bar colour, whoever sent the reply.
  const barColor = renderingInComposer ? colors.bgSelfDirectQuibReply : colors.borderActionPrimary;
  return (
    <>
      <View style={[styles.bar, { backgroundColor: barColor }]} />
      <View style={styles.words}>
        <View style={styles.header}>
          <DirectQuibAvatar user={sender} diameter={14} />
          <Text2 size="xs" weight="semibold" numberOfLines={1} style={[styles.name, { color }]}>
            {name} · {age}
          </Text2>
        </View>
        <Text2 size="xs" numberOfLines={2}>
          {repliedText(props)}
        </Text2>
      </View>
      {!!imageUrl && (
        <SimplerRemoteImage
          uri={getSpecificallySizedImageUrl({
            staticRaster: imageUrl,
            w: thumbnailSize * 2,
            h: thumbnailSize * 2,
          })}
          width={thumbnailSize}
          height={thumbnailSize}
        />
      )}
    </>
  );
};

/** The message being replied to: at the top of a reply's bubble, and above the composer. */
export const DirectQuibReplyTo = (props: DirectQuibReplyToProps) => {
  const { renderingInComposer, renderingInSelfDirectQuib, composerDismissReplyPress, onPress } = props;
  const { colors } = useTheme();
  const inBubble = renderingInSelfDirectQuib ? colors.bgSelfDirectQuibReply : colors.bgDirectQuibReply;
  const frame = [
    styles.frame,
    renderingInComposer && styles.inComposer,
    { backgroundColor: renderingInComposer ? colors.bgMuted : inBubble },
  ];
  // This branch leaves out the dismiss button, which would otherwise be a button inside a button.
  if (onPress) {
    return (
      <Press hitSlop={0} style={frame} onPress={() => onPress({ messageId: props.directQuibMessageId })}>
        <Preview {...props} />
      </Press>
    );
  }
  // Without onPress the frame is a plain view, and only the dismiss button, if there is one,
  // reacts to a press.
  return (
    <View style={frame}>
      <Preview {...props} />
      {composerDismissReplyPress && (
        <Press
          accessibilityLabel="Cancel reply"
          hitSlop={hitSlop}
          style={[styles.dismiss, { backgroundColor: colors.bgDirectQuibsImagePreview }]}
          onPress={composerDismissReplyPress}
        >
          <Octicons name="x" size={12} color={colors.textLight} />
        </Press>
      )}
    </View>
  );
};

/**
 * The frame clips its content so that the square bar and thumbnail follow its rounded corners. At
 * the minimum height of 44 the dismiss button sits in the middle: 14 above, 16 for itself, 14
 * below.
 */
const styles = StyleSheet.create({
  frame: { flexDirection: 'row', minHeight: 44, borderRadius: 8, overflow: 'hidden' },
  inComposer: { marginTop: sizes.s2, marginHorizontal: sizes.s2 },
  bar: { width: 4 },
  words: {
    flexGrow: 1,
    flexShrink: 1,
    gap: 2,
    paddingVertical: 6,
    paddingLeft: sizes.s2,
    paddingRight: sizes.s4,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  name: { flexShrink: 1 },
  dismiss: {
    position: 'absolute',
    top: 14,
    right: 14,
    width: 16,
    height: 16,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
