/*
 * Connects the place where an image or video is picked with the preview that sends it. Setup keeps
 * the asset and texts as state to render, and the callbacks in a ref; sending or handing back a
 * caption goes through those callbacks until reset drops both. Images and videos share this logic
 * but have a provider each, so their previews don't affect one another.
 */
import type { ImagePickerAsset } from 'expo-image-picker';
import { useRef, useState } from 'react';
import type { DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { createStateContext } from '@/utilities/createStateContext';

export type PickedAsset = Pick<ImagePickerAsset, 'uri' | 'width' | 'height'> & Partial<ImagePickerAsset>;
export type MediaMessage = { message: string; metadata?: DirectQuibMessageMetadata };

type Shown = { asset: PickedAsset; conversationName?: string; normalizedText?: string };
type Callbacks = {
  callback: (message: MediaMessage) => unknown;
  resetAssetCallback: (caption: string) => void;
};

/** Hands a picked asset from the composer to its full-screen preview, and the result back. */
const useHandOver = () => {
  const [shown, setShown] = useState<Partial<Shown>>({});
  // A ref, since nothing rendered depends on the callbacks and swapping them needs no render.
  const callbacks = useRef<Callbacks>(undefined);
  return {
    selectedAsset: shown.asset,
    conversationName: shown.conversationName,
    existingNormalizedText: shown.normalizedText,
    setup: ({ callback, resetAssetCallback, ...given }: Shown & Callbacks) => {
      callbacks.current = { callback, resetAssetCallback };
      // Replaces the earlier values as a whole, so a conversation name that isn't given this time
      // is gone.
      setShown(given);
    },
    reset: () => {
      callbacks.current = undefined;
      // Returns the same object when no asset is shown, which lets React skip the render.
      setShown(last => (last.asset ? {} : last));
    },
    resetAssetCallback: (caption: string) => callbacks.current?.resetAssetCallback(caption),
    send: async (message: MediaMessage) => {
      // Waits for the callback's promise, so a failure there reaches the sender. After a reset
      // this does nothing.
      await callbacks.current?.callback(message);
    },
  };
};

const nothingHandedOver = {
  selectedAsset: undefined,
  conversationName: undefined,
  existingNormalizedText: undefined,
  setup: () => {},
  reset: () => {},
  resetAssetCallback: () => {},
};

const useImagePreviewState = () => {
  const { send, ...handOver } = useHandOver();
  return { ...handOver, triggerAssetToImageUrlCallback: send };
};

const useVideoPreviewState = () => {
  const { send, ...handOver } = useHandOver();
  return { ...handOver, triggerAssetToVideoUrlCallback: send };
};

export const [DirectQuibsImagePreviewProvider, useDirectQuibsImagePreview] = createStateContext(
  useImagePreviewState,
  {
    ...nothingHandedOver,
    triggerAssetToImageUrlCallback: async () => {},
  },
);

export const [DirectQuibsVideoPreviewProvider, useDirectQuibsVideoPreview] = createStateContext(
  useVideoPreviewState,
  {
    ...nothingHandedOver,
    triggerAssetToVideoUrlCallback: async () => {},
  },
);
