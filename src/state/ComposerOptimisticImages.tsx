import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** A picture of the composer whose upload is under way. */
type OptimisticImage = {
  /** The address that it will have. */
  imageUrl: string;
  /** Where it lies on the phone. */
  previewUrl: string;
  uploadPromise: Promise<unknown>;
  aspectRatio: number;
};

type ComposerOptimisticImages = {
  images: readonly OptimisticImage[];
  addOptimisticImage: (addition: { image: OptimisticImage }) => void;
  clearOptimisticImages: () => void;
};

const useComposerOptimisticImagesState = (): ComposerOptimisticImages => {
  const [images, setImages] = useState<readonly OptimisticImage[]>([]);
  return {
    images,
    addOptimisticImage: ({ image }) =>
      setImages(current => [...current.filter(({ imageUrl }) => imageUrl !== image.imageUrl), image]),
    clearOptimisticImages: () => setImages([]),
  };
};

/** Lets a quib show its pictures before they have arrived. */
export const [ComposerOptimisticImagesProvider, useComposerOptimisticImages] =
  createStateContext<ComposerOptimisticImages>(useComposerOptimisticImagesState, {
    images: [],
    addOptimisticImage: () => {},
    clearOptimisticImages: () => {},
  });
