import { useVideoPlayer } from 'expo-video';
import { StyleSheet } from 'react-native';
import { RemoteImage } from '@/components/images/RemoteImage';
import { PlaySymbol } from '@/components/quibs/embeds/PlaySymbol';
import { VideoView } from '@/platform/VideoView';

const FirstFrame = ({ uri }: { uri: string }) => {
  const player = useVideoPlayer(uri);
  return (
    <VideoView player={player} nativeControls={false} contentFit="cover" style={StyleSheet.absoluteFill} />
  );
};

/** A video's poster or first frame under a play symbol. It fills its parent, which must center its children. */
export const VideoStill = ({ uri, thumbnailUrl }: { uri: string; thumbnailUrl?: string }) => (
  <>
    {thumbnailUrl ? (
      <RemoteImage uri={thumbnailUrl} containerStyle={StyleSheet.absoluteFill} style={styles.poster} />
    ) : (
      <FirstFrame uri={uri} />
    )}
    <PlaySymbol diameter={48} />
  </>
);

const styles = StyleSheet.create({ poster: { width: '100%', height: '100%' } });
