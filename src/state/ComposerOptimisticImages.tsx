import { useState } from 'react';
import type { ImageServiceResponse } from '@/api/images/uploadCloudflareImage';
import { createStateContext } from '@/utilities/createStateContext';

/** A composer image that is still uploading. */
export type OptimisticImage = {
  /** Its URL once uploaded. */
  imageUrl: string;
  /** Its local URI. */
  previewUrl: string;
  /** Awaits the upload, and repeats it if it has failed. */
  finishUpload: () => Promise<ImageServiceResponse>;
  aspectRatio: number;
};

type ComposerOptimisticImages = {
  images: readonly OptimisticImage[];
  addOptimisticImage: (addition: { image: OptimisticImage }) => void;
  /** Forgets the images that are stored. The uploads of the others go on, or start again: a draft may hold them. */
  clearOptimisticImages: () => void;
};

const useComposerOptimisticImagesState = (): ComposerOptimisticImages => {
  const [images, setImages] = useState<readonly OptimisticImage[]>([]);
  return {
    images,
    addOptimisticImage: ({ image }) =>
      setImages(current => [...current.filter(({ imageUrl }) => imageUrl !== image.imageUrl), image]),
    clearOptimisticImages: () => {
      for (const image of images) {
        const forget = () => setImages(current => current.filter(other => other !== image));
        image.finishUpload().then(
          response => response?.success && forget(),
          () => {},
        );
      }
    },
  };
};

/** Lets a quib show its images before their uploads finish. */
export const [ComposerOptimisticImagesProvider, useComposerOptimisticImages] =
  createStateContext<ComposerOptimisticImages>(useComposerOptimisticImagesState, {
    images: [],
    addOptimisticImage: () => {},
    clearOptimisticImages: () => {},
  });
