import { useRef, useState } from 'react';
import { useUpdateFavoriteFrame } from '@/api/miniApps/favorites';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { useToast } from '@/components/toasts/useToast';

type Drop = { domains: string[]; savedAt?: number };

/** Mini apps that the order doesn't know, such as those of a later page, come last. */
const inOrder = (frames: FrameDetails[], domains: string[]) => [
  ...domains.flatMap(domain => frames.find(frame => frame.domain === domain) ?? []),
  ...frames.filter(({ domain }) => !domains.includes(domain)),
];

/** The favourites in the order of the last drop, until a list arrives that was loaded after the drop was saved. */
export const useReorderedFavorites = ({
  flatData,
  dataUpdatedAt,
}: {
  flatData: FrameDetails[];
  dataUpdatedAt: number;
}) => {
  const updateFavorite = useUpdateFavoriteFrame();
  const toast = useToast();
  const [drop, setDrop] = useState<Drop>();
  const writes = useRef(Promise.resolve());

  const move = (reordered: FrameDetails[], position: number) => {
    const frame = reordered[position];
    if (!frame) return;
    const started: Drop = { domains: reordered.map(({ domain }) => domain) };
    const end = (ended?: Drop) => setDrop(current => (current === started ? ended : current));
    setDrop(started);
    // One at a time: each position refers to the order that the previous move left.
    writes.current = writes.current.then(() =>
      updateFavorite({ frame, position }).then(
        () => end({ ...started, savedAt: Date.now() }),
        () => {
          end();
          toast.show('Error reordering frames', { type: 'error' });
        },
      ),
    );
  };

  const isCurrent = drop && (drop.savedAt === undefined || drop.savedAt >= dataUpdatedAt);
  return { frames: isCurrent ? inOrder(flatData, drop.domains) : flatData, move };
};
