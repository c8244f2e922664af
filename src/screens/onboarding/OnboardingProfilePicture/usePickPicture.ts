/*
 * Turns a tap into the URL of an uploaded picture: it lets the user choose an image, compresses
 * it, uploads it and keeps the resulting URL in state. Failures while choosing and while uploading
 * end in the same handler. Nothing is written to the user's profile here; that is left to the
 * caller, which receives the URL.
 */
import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';
import { useState } from 'react';
import { useUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import { compressImage } from '@/components/images/compressImage';
import { requestMediaLibraryPermissions } from '@/components/images/requestMediaLibraryPermissions';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ImageUploadError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

const choosePicture = async () => {
  await requestMediaLibraryPermissions();
  const { canceled, assets } = await launchImageLibraryAsync({ mediaTypes: ['images'] });
  // Cancelling is not an error: it gives undefined, and pick then stops without a message.
  return canceled ? undefined : assets[0];
};

/** Native errors have a code, which groups their reports. */
const describeForReport = (error: unknown) =>
  typeof error === 'object' && error !== null && 'code' in error
    ? { fingerprint: ['{{ default }}', String(error.code)] }
    : undefined;

/** The URL of the profile picture variant. */
const toPfpUrl = (imageUrl: string) => imageUrl.replace(/original$/, 'rectcrop3');

/** Picks an image from the photo library and uploads it immediately. */
export const usePickPicture = () => {
  const uploadCloudflareImage = useUploadCloudflareImage();
  const toast = useRootToast();
  const [pfp, setPfp] = useState<string>();

  // Leaves pfp alone, so a failed replacement keeps the earlier picture.
  const onError = (error: unknown) => {
    trackError(new ImageUploadError({ error }), describeForReport(error));
    toast.show('There was a problem uploading your image', { type: 'danger', placement: 'top' });
  };

  const { run: upload, isBusy: isUploading } = useAsyncAction(
    async ({ uri: path, width, height }: ImagePickerAsset) => {
      const { uri } = await compressImage({ source: { path, width, height } });
      const uploaded = await uploadCloudflareImage({ uri, name: 'onboarding-user-avatar' });
      // An upload can also resolve without a result. Throwing sends that case to onError too.
      if (!uploaded) throw new Error('Failed to upload image');
      // A URL ending in "original" now ends in "rectcrop3"; one with another ending is kept
      // unchanged.
      setPfp(toPfpUrl(uploaded.imageUrl));
    },
    { onError },
  );

  const pick = async () => {
    // onError returns nothing, so a failure and a cancellation both arrive as undefined and one
    // check covers them.
    const picture = await choosePicture().catch(onError);
    if (picture) await upload(picture);
  };
  return { pfp, pick, isUploading };
};
