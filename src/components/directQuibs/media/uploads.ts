/*
 * Uploads a picked photo or video and builds the URL and metadata for the message that will carry
 * it. Each hook returns a function that useSendMedia calls with an abort signal. A thrown error is
 * reported there, and an empty result shows the failure toast unless the signal was aborted.
 */
import { Image } from 'expo-image';
import { useUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import type { DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { useAbandonVideoUpload, useUploadVideo } from '@/api/videos/uploadVideo';
import { compressImage } from '@/components/images/compressImage';
import { optimisticallySetFetchedDimension } from '@/components/images/imageDimensions';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { logErrorInDevOnly } from '@/errors/devLog';
import type { PickedAsset } from '@/state/directQuibs/MediaPreviews';

/** Resolves to nothing if the upload was aborted, or failed and has been reported. */
export type Upload = (
  signal: AbortSignal,
) => Promise<{ url: string; metadata: DirectQuibMessageMetadata } | undefined>;

/**
 * Not awaited, since a failed prefetch only costs a later download.
 */
export const prefetchImage = (uri: string) =>
  void Image.prefetch(uri, { cachePolicy: 'memory-disk', headers: imageRequestHeaders }).catch(
    logErrorInDevOnly,
  );

export const useImageUpload = ({ uri: path, width, height }: PickedAsset): Upload => {
  const uploadImage = useUploadCloudflareImage();
  return async signal => {
    const { uri } = await compressImage({ source: { path, width, height } });
    // Compression isn't given the signal, so an abort during it is noticed here, before anything
    // is uploaded.
    if (signal.aborted) return undefined;
    const uploaded = await uploadImage({ uri, name: 'direct-quib-image' });
    if (!uploaded) throw new Error('Failed to upload image');
    const url = uploaded.imageUrl;
    // Lets the sent message render at its final size.
    optimisticallySetFetchedDimension({ uri: url, dimensions: { width, height } });
    prefetchImage(url);
    return { url, metadata: { medias: [{ height, width, staticRaster: url, version: '2' }] } };
  };
};

export const useVideoUpload = ({ uri }: PickedAsset): Upload => {
  const uploadVideo = useUploadVideo();
  const abandon = useAbandonVideoUpload();
  return async signal => {
    const result = await uploadVideo({ uri, signal });
    // Every outcome but ready ends without a message.
    if (result.outcome !== 'ready') return undefined;
    const { embed, videoId } = result;
    if (embed.thumbnailUrl) return { url: embed.sourceUrl, metadata: { videos: [embed] } };
    // A video without a thumbnail is given up. The clean-up isn't awaited, and its own failure
    // doesn't hide the error thrown next.
    abandon({ videoId }).catch(logErrorInDevOnly);
    throw new Error('The processed video has no thumbnail');
  };
};
