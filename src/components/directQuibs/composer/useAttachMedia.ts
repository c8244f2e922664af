/*
 * Takes a file from the media library or the clipboard to a preview, and from there to `send`.
 * Both routes end in `open`, which chooses the image or video preview and gives it one callback
 * for sending and one for being closed unsent. Only picked files pass through the permission
 * request and the video length check.
 */
import { launchImageLibraryAsync } from 'expo-image-picker';
import { MAX_VIDEO_LENGTH_MINUTES, MAX_VIDEO_LENGTH_SECONDS, videoTooLong } from '@/api/videos/limits';
import { manuallyFetchDimensions } from '@/components/images/imageDimensions';
import { requestMediaLibraryPermissions } from '@/components/images/requestMediaLibraryPermissions';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import type { LocalFile } from '@/platform/localFile';
import {
  type MediaMessage,
  type PickedAsset,
  useDirectQuibsImagePreview,
  useDirectQuibsVideoPreview,
} from '@/state/directQuibs/MediaPreviews';
import { prefetchImage } from '../media/uploads';

/** Nothing if access is refused or the pick is cancelled. Rejects for a file that is no image or video. */
const pickAsset = async () => {
  // Only the permission request is caught here. A failure of the picker itself goes on to `pick`,
  // which reports it.
  try {
    await requestMediaLibraryPermissions();
  } catch {
    return undefined;
  }
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images', 'videos'],
    videoMaxDuration: MAX_VIDEO_LENGTH_SECONDS,
    quality: 1,
  });
  return assets?.[0];
};

type Attaching = {
  conversationName: string;
  /** Becomes the caption. */
  normalizedText: string;
  /** Gets the caption of a file that isn't sent after all. */
  keepCaption: (caption: string) => void;
  send: (message: MediaMessage) => unknown;
};

/** Opens the full-screen preview for a picked or pasted file. */
export const useAttachMedia = ({ send, keepCaption, ...shown }: Attaching) => {
  const imagePreview = useDirectQuibsImagePreview();
  const videoPreview = useDirectQuibsVideoPreview();
  const toast = useRootToast();

  // Anything that isn't marked as a video counts as an image. The prefetch isn't awaited, so it
  // doesn't delay the preview.
  const open = (asset: PickedAsset) => {
    const isVideo = asset.type === 'video';
    const preview = isVideo ? videoPreview : imagePreview;
    if (!isVideo) prefetchImage(asset.uri);
    const callback = (message: MediaMessage) => {
      // The preview is reset before sending starts, and the result of `send` is handed back to it.
      preview.reset();
      return send(message);
    };
    preview.setup({
      ...shown,
      asset,
      callback,
      // An empty caption is dropped, so `keepCaption` isn't called with nothing to keep.
      resetAssetCallback: caption => caption && keepCaption(caption),
    });
  };

  return {
    pick: async () => {
      // After a failure the handler returns nothing, so a refused, cancelled or failed pick leaves
      // through the same check below.
      const asset = await pickAsset().catch(error => {
        trackError(error);
        toast.show('Unsupported file format', { type: 'danger' });
      });
      if (!asset) return;
      if (asset.type === 'video' && (await videoTooLong(asset.uri)))
        toast.show(`Video is longer than ${MAX_VIDEO_LENGTH_MINUTES} minutes`, { type: 'danger' });
      else open(asset);
    },
    // The dimensions are fetched first, because only the address of a pasted file is used here.
    paste: async ({ pastedImageFile: { uri } }: { pastedImageFile: LocalFile }) =>
      open({ uri, ...(await manuallyFetchDimensions({ uri })) }),
  };
};
