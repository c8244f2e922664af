/*
 * Connects the picked photo and the picked video in shared state to their full-screen previews.
 * Both wrappers work alike: they read their hook, render nothing until an asset is selected, and
 * pass on the same props apart from the upload callback.
 */
import { useDirectQuibsImagePreview, useDirectQuibsVideoPreview } from '@/state/directQuibs/MediaPreviews';
import {
  PlaintextDirectQuibComposerImagePreviewContent,
  PlaintextDirectQuibComposerVideoPreviewContent,
} from './previewContents';

/**
 * The two hooks name their upload callbacks differently, so the image one is left out and the rest
 * fits both.
 */
type HandOver = Omit<ReturnType<typeof useDirectQuibsImagePreview>, 'triggerAssetToImageUrlCallback'>;

const propsOf = ({
  conversationName = '',
  existingNormalizedText = '',
  resetAssetCallback,
  reset,
}: HandOver) => ({
  conversationName,
  existingNormalizedText,
  // Hands the edited caption back before the preview state is reset.
  onCancel: (caption: string) => {
    resetAssetCallback(caption);
    reset();
  },
});

const PlaintextDirectQuibComposerImagePreview = () => {
  const preview = useDirectQuibsImagePreview();
  const asset = preview.selectedAsset;
  if (!asset) return null;
  // The key gives a different asset a fresh preview, so neither the caption nor a running upload
  // carries over.
  return (
    <PlaintextDirectQuibComposerImagePreviewContent
      key={asset.uri}
      {...propsOf(preview)}
      asset={asset}
      onUploaded={preview.triggerAssetToImageUrlCallback}
    />
  );
};

const PlaintextDirectQuibComposerVideoPreview = () => {
  const preview = useDirectQuibsVideoPreview();
  const asset = preview.selectedAsset;
  if (!asset) return null;
  return (
    <PlaintextDirectQuibComposerVideoPreviewContent
      key={asset.uri}
      {...propsOf(preview)}
      asset={asset}
      onUploaded={preview.triggerAssetToVideoUrlCallback}
    />
  );
};

/** Covers the app while a photo or video picked in a conversation waits to be sent. */
export const DirectQuibMediaPreviews = () => (
  <>
    <PlaintextDirectQuibComposerImagePreview />
    <PlaintextDirectQuibComposerVideoPreview />
  </>
);
