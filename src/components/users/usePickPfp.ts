/*
 * Holds the URL of a profile picture and replaces it in strict order: pick, compress, upload, then
 * store the new URL. The state changes only after the upload succeeds, so a failure leaves the
 * previous picture in place. Picker and upload errors share one handler.
 */
import type { ImagePickerAsset } from 'expo-image-picker';
import { useState } from 'react';
import { useUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import { compressImage } from '@/components/images/compressImage';
import { pickImageWithPermission, toPfpUrl, trackImageError } from '@/components/images/pickImage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';

/** Picks an image from the photo library and uploads it immediately. */
export const usePickPfp = (fileName: string, initialUrl?: string) => {
  const uploadCloudflareImage = useUploadCloudflareImage();
  const toast = useRootToast();
  const [pfp, setPfp] = useState(initialUrl);

  const onError = (error: unknown) => {
    trackImageError(error);
    toast.show('There was a problem uploading your image', { type: 'danger', placement: 'top' });
  };

  const { run: upload, isBusy: isUploading } = useAsyncAction(
    async ({ uri: path, width, height }: ImagePickerAsset) => {
      const { uri } = await compressImage({ source: { path, width, height } });
      const uploaded = await uploadCloudflareImage({ uri, name: fileName });
      // An empty result becomes an exception, so it reaches the same toast as a rejected upload.
      if (!uploaded) throw new Error('Failed to upload image');
      setPfp(toPfpUrl(uploaded.imageUrl));
    },
    { onError },
  );

  const pick = async () => {
    // The picker runs outside `useAsyncAction` and needs its own catch. `onError` returns
    // undefined, so a failed pick skips the upload.
    const picture = await pickImageWithPermission().catch(onError);
    if (picture) await upload(picture);
  };
  return { pfp, pick, clear: () => setPfp(undefined), isUploading };
};
