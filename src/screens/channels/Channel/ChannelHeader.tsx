/*
 * Renders the banner at the top of a channel's feed: cover, round picture, member and follower
 * counts, name, key, optional link pill, description and action buttons. Everything comes from the
 * channel record passed down by the screen, and the small components here each handle one part
 * that may be absent or not tappable. The total height is reported upward through onHeight, where
 * the screen uses it to work out how far down the feed should open. What a tap on the cover does
 * is decided in useCoverAction, which the sticky header shares.
 */
import { StyleSheet, View } from 'react-native';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import { useLightBox } from '@/components/lightBox/LightBox';
import { useLinkifyText } from '@/components/quibs/text/useLinkifyText';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { formatShorthandNumber } from '@/utilities/numbers';
import { ChannelActions } from './ChannelActions';
import { ChannelHeaderAction } from './ChannelHeaderAction';
import { ChannelHeaderImage, useCoverAction } from './ChannelHeaderImage';

type OfChannel = { channel: ChannelRecord };

/**
 * Outer size, ring included. The picture itself is drawn at 88 - 4 = 84, and the ring's padding of
 * 2 on each side brings it back to 88, so the radius of 44 gives a full circle. Change the 4 and
 * the padding together.
 */
const pictureDiameter = 88;

const Cover = ({ channel }: OfChannel) => {
  // Undefined when the viewer may not change the cover and there is none to view. The bare image
  // is then returned, so screen readers don't meet a button that does nothing.
  const action = useCoverAction(channel);
  const image = <ChannelHeaderImage url={channel.headerImageUrl} />;
  if (!action) return image;
  return (
    <Press accessibilityLabel={action.label} hitSlop={0} onPress={action.open}>
      {image}
    </Press>
  );
};

/**
 * The ring takes the page's background colour, which makes the picture look cut out of the cover
 * it overlaps through the negative top margin. Without an image URL the placeholder is shown but
 * can't be pressed, as the light box would have nothing to open.
 */
const Picture = ({ imageUrl }: Pick<ChannelRecord, 'imageUrl'>) => {
  const { colors } = useTheme();
  const { presentLightBox } = useLightBox();
  const picture = <ChannelPicture imageUrl={imageUrl} diameter={pictureDiameter - 4} />;
  return (
    <View style={[styles.ring, { backgroundColor: colors.bgAppStart }]}>
      {imageUrl ? (
        <Press
          accessibilityLabel="View channel image"
          hitSlop={0}
          onPress={() => presentLightBox({ images: [imageUrl], initialIndex: 0 })}
        >
          {picture}
        </Press>
      ) : (
        picture
      )}
    </View>
  );
};

const Count = ({
  channelKey,
  count,
  noun,
}: {
  channelKey: string;
  count?: number;
  noun: 'member' | 'follower';
}) => {
  // Has to run before the early return, since hooks must be called in the same order on each
  // render.
  const push = usePush();
  // Tests the type rather than truthiness, so a count of 0 is still shown and a missing count
  // leaves no gap in the row.
  if (typeof count !== 'number') return null;
  return (
    <Press onPress={() => push('ChannelUsers', { channelKey, initialTab: `${noun}s` })} style={styles.count}>
      <Text2 size="lg" weight="semibold">
        {formatShorthandNumber(count)}
      </Text2>
      <Text2 size="sm" color="muted">
        {count > 1 ? `${noun}s` : noun}
      </Text2>
    </Press>
  );
};

const linkOptions = { skipVellomireLinkTruncate: true, treatImageUrlsAsLinks: true, skipURLTruncates: false };

const Description = ({ text, mentions }: { text: string; mentions?: string[] }) => {
  // Line breaks become spaces so the description flows as one paragraph: "a\r\nb" turns into "a
  // b". The \r is matched together with its \n, otherwise it would stay behind in the text.
  const { linkifiedText } = useLinkifyText({
    text: text.replace(/\r?\n/g, ' '),
    mentions: mentions ?? [],
    channelMentions: [],
    options: linkOptions,
  });
  return <Text2 color="muted">{linkifiedText}</Text2>;
};

/** The top of the channel's list; it scrolls away with the quibs. */
export const ChannelHeader = ({ channel, onHeight }: OfChannel & { onHeight: (height: number) => void }) => {
  const { atoms } = useTheme();
  // The description may be an empty string, hence the double negation where it is rendered: a bare
  // empty string inside a View is an error in React Native.
  const { key, name, description, headerAction } = channel;
  return (
    <View
      style={atoms.borderB}
      // A hidden screen measures zero in browsers.
      onLayout={({ nativeEvent: { layout } }) => layout.height > 0 && onHeight(layout.height)}
    >
      <Cover channel={channel} />
      <View style={styles.body}>
        <View style={styles.counts}>
          <Picture imageUrl={channel.imageUrl} />
          <Count channelKey={key} count={channel.memberCount} noun="member" />
          <Count channelKey={key} count={channel.followerCount} noun="follower" />
        </View>
        <View>
          <Text2 size="xl" weight="semibold" accessibilityRole="header">
            {name}
          </Text2>
          <View style={styles.keyLine}>
            <Text2 color="faint">{headerAction ? `/${key} ·` : `/${key}`}</Text2>
            {headerAction && (
              <ChannelHeaderAction
                headerAction={headerAction}
                headerActionMetadata={channel.headerActionMetadata}
              />
            )}
          </View>
        </View>
        {!!description && <Description text={description} mentions={channel.descriptionMentionedUsernames} />}
        <ChannelActions channel={channel} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  body: { gap: sizes.s2, paddingHorizontal: sizes.s3, paddingBottom: sizes.s3 },
  counts: { flexDirection: 'row', alignItems: 'flex-end', gap: sizes.s5 },
  ring: { marginTop: -36, marginRight: 'auto', padding: 2, borderRadius: pictureDiameter / 2 },
  count: { alignItems: 'center', justifyContent: 'center', minHeight: 44 },
  keyLine: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
