/*
 * Draws a channel's cover and decides what tapping it does. The image component falls back to a
 * drawn landscape when there is no URL, and both the scrolling header and the sticky one render
 * it. The hook is shared by the same two places, so a tap has the same result in either.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { useChannelModOrOwner } from '@/components/channels/channelRole';
import { pickImage } from '@/components/images/pickImage';
import { RemoteImage } from '@/components/images/RemoteImage';
import { useLightBox } from '@/components/lightBox/LightBox';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useChannelHeaderImageUploadPreview } from '@/state/ChannelHeaderImageUploadPreview';

/** Hills at dusk. */
const DefaultChannelCoverImage = () => {
  // The drawing uses theme colours, so it follows the theme. Its 390 by 130 view box has the
  // cover's 3:1 shape; in a box of another shape it is scaled to fill and cropped, keeping the
  // bottom edge where the hills are.
  const { colors } = useTheme();
  return (
    <Svg width="100%" height="100%" viewBox="0 0 390 130" preserveAspectRatio="xMidYMax slice" aria-hidden>
      <Rect width={390} height={130} fill={colors.actionPrimary} />
      <Circle cx={236} cy={74} r={30} fill={colors.textLight} opacity={0.3} />
      <Path d="M0 84c70-36 130-20 200 4s130 6 190-26v68H0z" fill={colors.textDark} opacity={0.14} />
      <Path d="M0 112c80-26 140 6 220-2s110-26 170-10v30H0z" fill={colors.textDark} opacity={0.18} />
    </Svg>
  );
};

export const ChannelHeaderImage = ({ url }: { url?: string }) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.cover, { backgroundColor: colors.bgFaint }]}>
      {url ? <RemoteImage uri={url} style={styles.image} /> : <DefaultChannelCoverImage />}
    </View>
  );
};

/** What a tap on the cover does: owners and moderators pick a new one, others view it. Undefined if neither applies. */
export const useCoverAction = ({ key: channelKey, headerImageUrl }: ChannelRecord) => {
  // All hooks run before the first return, because the role can change between renders and the
  // hook order must not.
  const canUpdate = !!useChannelModOrOwner(channelKey);
  const { setup } = useChannelHeaderImageUploadPreview();
  const { presentLightBox } = useLightBox();
  const { run: pick } = useAsyncAction(async () => {
    const image = await pickImage();
    // A cancelled pick yields no image and changes nothing. Otherwise the local file goes to the
    // shared upload preview together with the channel key, which ties it to this channel.
    if (image) setup({ uri: image.uri, channelKey });
  });
  // Checked before the URL, so a manager can add a first cover to a channel that has none.
  if (canUpdate) return { label: 'Change cover', open: pick };
  if (!headerImageUrl) return undefined;
  return { label: 'View cover', open: () => presentLightBox({ images: [headerImageUrl], initialIndex: 0 }) };
};

const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: 3 },
  image: { position: 'absolute', width: '100%', height: '100%' },
});
