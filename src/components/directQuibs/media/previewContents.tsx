/*
 * Fills the shared MediaPreview for each kind of media with its label, failure text, upload and
 * picture. Each component binds the upload to the picked asset and passes the remaining props
 * through unchanged.
 */
import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import type { PickedAsset } from '@/state/directQuibs/MediaPreviews';
import { DirectQuibVideoPreview } from './DirectQuibVideoPreview';
import { MediaPreview, type MediaPreviewProps } from './MediaPreview';
import { useImageUpload, useVideoUpload } from './uploads';

/**
 * The props a caller must supply. Label, failure and upload are set by the components below.
 */
type ContentProps = Pick<
  MediaPreviewProps,
  'conversationName' | 'existingNormalizedText' | 'onUploaded' | 'onCancel'
> & { asset: PickedAsset };

export const PlaintextDirectQuibComposerImagePreviewContent = ({ asset, ...props }: ContentProps) => {
  // This only prepares the upload. Nothing is sent until the send button runs it.
  const upload = useImageUpload(asset);
  return (
    <MediaPreview {...props} label="Send a photo" failure="Failed to upload image" upload={upload}>
      <Image
        source={{ uri: asset.uri, headers: imageRequestHeaders }}
        accessibilityLabel=""
        contentFit="contain"
        cachePolicy="memory-disk"
        style={StyleSheet.absoluteFill}
      />
    </MediaPreview>
  );
};

export const PlaintextDirectQuibComposerVideoPreviewContent = ({ asset, ...props }: ContentProps) => {
  const upload = useVideoUpload(asset);
  return (
    <MediaPreview {...props} label="Send a video" failure="Failed to upload video" upload={upload}>
      <DirectQuibVideoPreview
        url={asset.uri}
        width={asset.width}
        height={asset.height}
        videoStyle={styles.video}
      />
    </MediaPreview>
  );
};

/**
 * The box takes the full width and derives its height, so a tall video could outgrow the stage
 * without this limit.
 */
const styles = StyleSheet.create({ video: { maxHeight: '100%' } });
