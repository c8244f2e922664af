/*
 * Lets the user pick from the photo library and routes the result to the image or the video path.
 * The quib's key and its free embed slots are read before the picker opens, and the key is then
 * passed to whatever follows. Files that can't be used end as an error shown on that same quib.
 */
import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';
import { Platform } from 'react-native';
import { MAX_VIDEO_LENGTH_MINUTES, MAX_VIDEO_LENGTH_SECONDS, videoTooLong } from '@/api/videos/limits';
import { useUploadVideo } from '@/api/videos/uploadVideo';
import { requestMediaLibraryPermissions } from '@/components/images/requestMediaLibraryPermissions';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { useUserAppContext } from '@/state/UserAppContext';
import { useComposer, useQuibComposerEmbeds } from './ComposerProvider';
import { getRemainingEmbedsCount } from './embeds';
import { unsupportedFile } from './mediaUploads';
import { embedsOf } from './thread';
import { useAttachImage } from './useAttachImage';

/** The picker reports a duration in seconds in browsers, and in milliseconds on phones. */
const durationUnit = Platform.OS === 'web' ? 1000 : 1;

/** Nothing if access is refused or the pick is cancelled. Rejects for a file that is no image or video. */
const pickAssets = async (selectionLimit: number, withVideos: boolean) => {
  // Covers the permission request alone. A rejection from the picker has to reach the caller,
  // which shows it as an unsupported file.
  try {
    await requestMediaLibraryPermissions();
  } catch {
    return [];
  }
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: withVideos ? ['images', 'videos'] : ['images'],
    allowsMultipleSelection: true,
    selectionLimit,
    videoMaxDuration: MAX_VIDEO_LENGTH_SECONDS,
    allowsEditing: false,
    quality: 1,
  });
  return assets ?? [];
};

/**
 * Refuses a video that is too long with a toast, before any embed is added, so there is nothing to
 * take back.
 */
const useAttachVideo = () => {
  const media = useQuibComposerEmbeds();
  const uploadVideo = useUploadVideo();
  const toast = useToast();
  return async (key: number, { uri, width, height, duration }: ImagePickerAsset) => {
    if (await videoTooLong(uri)) {
      const message = `Video is longer than ${MAX_VIDEO_LENGTH_MINUTES} minutes`;
      toast.show(message, { type: 'danger', placement: 'bottom', duration: 4000 });
      return;
    }
    // Durations are passed on in milliseconds: 12.5 from a browser becomes 12500, while 12500 from
    // a phone stays as it is. A missing duration becomes 0.
    await media.addVideoEmbed(
      key,
      { uri, width, height, duration: (duration ?? 0) * durationUnit },
      uploadVideo,
    );
  };
};

/** Opens the photo library, and attaches the choice to the active quib. A video wins over images. */
export const usePickMedia = () => {
  const { store } = useComposer();
  const media = useQuibComposerEmbeds();
  const { canUploadVideo } = useUserAppContext();
  const { attachImage } = useAttachImage();
  const attachVideo = useAttachVideo();

  return async () => {
    // Read once, because another quib may be active by the time the picker closes.
    const key = store.get().activeKey;
    const room = getRemainingEmbedsCount(embedsOf(store.get(), key));
    // Must come before the picker opens: it takes a selection limit of 0 as no limit, not as no
    // room.
    if (!room) return;
    // A failed pick becomes an empty list, so the code below finds no video and attaches nothing.
    const assets = await pickAssets(room, canUploadVideo).catch(error => {
      media.showError(key, unsupportedFile);
      trackError(error);
      return [];
    });
    // The first video is the one attached; further videos and any images picked with it are
    // dropped. The lookup doesn't depend on the upload right, so a video that turns up without it
    // gets an error instead of being treated as an image.
    const video = assets.find(asset => asset.type === 'video');
    if (!video) await Promise.all(assets.map(image => attachImage(key, image)));
    else if (canUploadVideo) await attachVideo(key, video);
    else media.showError(key, unsupportedFile);
  };
};
