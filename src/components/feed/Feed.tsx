import type { ReactElement } from 'react';
import { View } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { ToastHost } from '@/components/toasts/ToastHost';
import { toastRenderers } from '@/components/toasts/toastRenderers';
import { FeedBody, spaceAboveState } from './FeedBody';
import type { FeedListScrollHandler } from './FeedFlashList';
import { RefreshFeedToast } from './RefreshFeedToast';

export type FeedProps = {
  feedKey: string;
  /** "default", or "curated" for the best of a channel. */
  feedType: string;
  /** Until set, the feed reads nothing and shows that it is loading. */
  enabled?: boolean;
  showQuibSourceLabels?: boolean;
  showChannelTag?: boolean;
  /** Scrolls away with the rows. */
  banner?: ReactElement;
  /** Of a header that lies over the top of the list. */
  headerHeight?: number;
  /** Runs on the animation thread. */
  onScroll?: FeedListScrollHandler;
  onPullToRefresh?: () => void;
  /** Newest first, without what is pinned. */
  filterPinnedItems?: boolean;
};

const renderers = { ...toastRenderers, refreshFeed: RefreshFeedToast };

/** A feed as a list of its quibs, with the toasts that its rows raise. */
export const Feed = ({ enabled = false, ...props }: FeedProps) => {
  const { feedKey, feedType, headerHeight = 0 } = props;
  return (
    <ToastHost
      placement="top"
      offsetTop={Math.floor(headerHeight) + 12}
      swipeEnabled={false}
      renderType={renderers}
    >
      {enabled ? (
        <EventingProvider channel={feedKey} feed={feedType}>
          <FeedBody {...props} />
        </EventingProvider>
      ) : (
        <View style={{ marginTop: headerHeight + spaceAboveState }}>
          <LoadingIndicator />
        </View>
      )}
    </ToastHost>
  );
};
