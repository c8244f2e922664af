import { useEffect, useState } from 'react';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';
import { useSetSuggestedUsersSeen } from '@/api/feed/feedWrites';
import { identifiableQuibs } from '@/api/records/QuibRecord';
import { useLatest } from '@/utilities/hooks';
import { createQuibViewRecorder, QUIB_MIN_VIEW_TIME } from './quibViews';

type ViewToken<Item> = { item: Item; isViewable: boolean };
type ViewabilityHandler<Item> = (views: { changed: ViewToken<Item>[] }) => void;

/** A tall item counts as seen once it covers half the viewport, a short one once it is half visible. */
const viewabilityConfigs = [
  { minimumViewTime: QUIB_MIN_VIEW_TIME, viewAreaCoveragePercentThreshold: 50 },
  { minimumViewTime: QUIB_MIN_VIEW_TIME, itemVisiblePercentThreshold: 50 },
];

export const useQuibViewabilityConfigs = <Item>(onViewableItemsChanged: ViewabilityHandler<Item>) => {
  'use memo';
  return viewabilityConfigs.map(viewabilityConfig => ({ viewabilityConfig, onViewableItemsChanged }));
};

/** Returns a stable function that records the hashes of viewed quibs. */
export const useRecordQuibsOnViewWhenFocused = ({ isFocused }: { isFocused: boolean }) => {
  const eventing = useLatest(useTrackEvent());
  const [recorder] = useState(() =>
    createQuibViewRecorder(quibHash =>
      eventing.current.trackInternalEvent({ type: 'quib-view', data: { quibHash } }),
    ),
  );
  useEffect(() => {
    recorder.setFocused(isFocused);
    return () => recorder.setFocused(false);
  }, [recorder, isFocused]);
  return recorder.see;
};

/** The replies that came with a quib count as seen too, though only the last is rendered. */
export const useRecordQuibFeedItemOnView = ({ isFocused }: { isFocused: boolean }) => {
  const recordQuibs = useRecordQuibsOnViewWhenFocused({ isFocused });
  const setSuggestedUsersSeen = useSetSuggestedUsersSeen();
  return useQuibViewabilityConfigs<MixedFeedItem>(({ changed }) => {
    for (const { item: entry, isViewable } of changed) {
      if (!isViewable) continue;
      if (entry.type === FeedItemType.Quib) {
        const { quib, replies } = entry.item;
        recordQuibs([quib, ...identifiableQuibs(replies)].map(({ hash }) => hash));
      } else if (entry.type === FeedItemType.UserRecommendations) {
        void setSuggestedUsersSeen({ zuns: entry.item.users.map(({ zun }) => zun) });
      }
    }
  });
};
