/*
 * Each pick starts an upload whose promise goes into a ref while the local uri goes into state as
 * the preview. The ref tells a current upload from an outdated one, and waitForUpload awaits it,
 * so a caller can save at once after a pick.
 */
import { useRef, useState } from 'react';
import { useUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import { pickImage, trackImageError } from '@/components/images/pickImage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';

/** A picture that uploads as soon as it is picked. Only the latest pick counts. */
export const useNewPicture = () => {
  const uploadImage = useUploadCloudflareImage();
  const toast = useRootToast();
  const [previewUri, setPreviewUri] = useState<string>();
  const pending = useRef<Promise<string | undefined>>(undefined);

  const start = (uri: string) => {
    const upload = uploadImage({ uri, name: 'channel-pfp' })
      .catch(trackImageError)
      .then(uploaded => {
        if (uploaded) return uploaded.imageUrl;
        // With picks A then B, a late failure of A finds B in the ref and leaves B's preview
        // alone.
        if (pending.current !== upload) return undefined;
        pending.current = undefined;
        setPreviewUri(undefined);
        toast.show('Failed to upload image', { type: 'danger', placement: 'top' });
        return undefined;
      });
    pending.current = upload;
    setPreviewUri(uri);
  };

  const { run: pick } = useAsyncAction(
    async () => {
      const image = await pickImage();
      if (image) start(image.uri);
    },
    { onError: trackImageError },
  );

  const waitForUpload = async () => {
    // Read before awaiting, because a failure clears the ref and hasFailed must know that an
    // upload existed.
    const upload = pending.current;
    const imageUrl = await upload;
    return { imageUrl, hasFailed: !!upload && !imageUrl };
  };

  return { previewUri, pick, waitForUpload };
};
