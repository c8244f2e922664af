import { launchImageLibraryAsync } from 'expo-image-picker';
import { ImageUploadError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { requestMediaLibraryPermissions } from './requestMediaLibraryPermissions';

/** Opens the photo library for one image; undefined if the user cancels. */
export const pickImage = async () => {
  const { canceled, assets } = await launchImageLibraryAsync({ mediaTypes: ['images'] });
  return canceled ? undefined : assets[0];
};

export const pickImageWithPermission = async () => {
  await requestMediaLibraryPermissions();
  return pickImage();
};

/** Native errors have a code, which groups their reports. */
export const trackImageError = (error: unknown) =>
  trackError(
    new ImageUploadError({ error }),
    typeof error === 'object' && error !== null && 'code' in error
      ? { fingerprint: ['{{ default }}', String(error.code)] }
      : undefined,
  );

/** The URL of an uploaded image's square variant. */
export const toPfpUrl = (imageUrl: string) => imageUrl.replace(/original$/, 'rectcrop3');
