import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** A picked image, and the channel whose cover it is to become. */
export type PickedCover = { uri: string; channelKey: string };

type CoverPreview = {
  picked?: PickedCover & { id: number };
  setup: (cover: PickedCover) => void;
  /** Takes the pick's id, so that work which ends late can't close a newer preview. */
  reset: (id: number) => void;
};

let lastId = 0;

const withId = (cover: PickedCover) => {
  lastId += 1;
  return { ...cover, id: lastId };
};

const useCoverPreviewState = (): CoverPreview => {
  const [picked, setPicked] = useState<CoverPreview['picked']>();
  return {
    picked,
    setup: cover => setPicked(withId(cover)),
    reset: id => setPicked(current => (current?.id === id ? undefined : current)),
  };
};

export const [ChannelHeaderImageUploadPreviewProvider, useChannelHeaderImageUploadPreview] =
  createStateContext<CoverPreview>(useCoverPreviewState, { setup: () => {}, reset: () => {} });
