/*
 * Shows a frame's image in a box of the frame's own aspect ratio, and loads the next frame's image
 * invisibly beforehand. Both take their address from useFrameImageUrl and draw with the same
 * Picture, so the image that was preloaded is the one the card then asks for.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';
import { fullWidth } from '@/components/images/fullWidth';
import { getCloudflareImageUrl } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { frameAspectRatio, mintedImageUrl } from '@/miniapps/olderFrames/frameLayout';
import { RemotePicture } from '@/platform/RemotePicture';

/** Android can run out of memory on a full-size artwork, so it loads a resized one. */
export const useFrameImageUrl = (frame: VellomireFrame) => {
  const { width: windowWidth } = useWindowDimensions();
  // Undefined on other platforms, and also on Android when mintedImageUrl finds nothing; either
  // way the frame's plain imageUrl is used.
  const url = Platform.OS === 'android' ? mintedImageUrl(frame) : undefined;
  return url ? getCloudflareImageUrl({ url, windowWidth }) : frame.imageUrl;
};

type PictureProps = { uri: string; onLoad?: () => void; onError: () => void };

/** Kept out of the disk cache: a frame server changes the image behind a URL. */
const Picture = ({ uri, ...events }: PictureProps) => (
  <RemotePicture
    source={{ uri, headers: imageRequestHeaders }}
    style={styles.picture}
    contentFit="cover"
    cachePolicy="memory"
    recyclingKey={uri}
    accessibilityLabel=""
    {...events}
  />
);

export const FrameImage = ({ frame, maxHeight }: { frame: VellomireFrame; maxHeight?: number }) => {
  const { colors } = useTheme();
  const uri = useFrameImageUrl(frame);
  // Holds the frame that failed, not a boolean, so the next frame object gets a fresh try without
  // any reset.
  const [failedFor, setFailedFor] = useState<VellomireFrame>();
  const box = { aspectRatio: frameAspectRatio(frame), maxHeight, backgroundColor: colors.bgMuted };
  return (
    <View style={[styles.box, box]}>
      {uri && failedFor !== frame ? (
        <Picture uri={uri} onError={() => setFailedFor(frame)} />
      ) : (
        <Text2 size="lg" color="muted">
          Failed to load image
        </Text2>
      )}
    </View>
  );
};

const longestWait = 10_000;

/** Loads a frame's image out of sight, so that the card never shows it half loaded. */
export const FrameImagePreloader = ({ frame, onDone }: { frame: VellomireFrame; onDone: () => void }) => {
  const uri = useFrameImageUrl(frame);
  // Lets the timer call the latest onDone without listing it as a dependency. Otherwise a parent
  // that passes a new function on each render would keep restarting the wait.
  const giveUp = useEffectEvent(onDone);
  useEffect(() => {
    // Without an address no load event can ever come, so the wait is 0 ms and onDone follows at
    // once. With one, a stalled download holds the next frame back for at most 10 seconds. An
    // image error also counts as done, and the card then shows its failure text.
    const timer = setTimeout(() => giveUp(), uri ? longestWait : 0);
    // Unmounting after a load cancels the timer, so it can't report a second time.
    return () => clearTimeout(timer);
  }, [uri]);
  return (
    <View aria-hidden style={styles.hidden}>
      {!!uri && <Picture uri={uri} onLoad={onDone} onError={onDone} />}
    </View>
  );
};

const styles = StyleSheet.create({
  box: { ...fullWidth, alignItems: 'center', justifyContent: 'center' },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  hidden: { position: 'absolute', inset: 0, opacity: 0, pointerEvents: 'none' },
});
