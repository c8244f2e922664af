import type { ReactElement } from 'react';
import { EventingProvider } from '@/analytics/EventingProvider';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ToastHost } from '@/components/toasts/ToastHost';
import { toastRenderers } from '@/components/toasts/toastRenderers';
import { FeedBody } from './FeedBody';
import type { FeedListScrollHandler } from './FeedFlashList';
import { RefreshFeedToast } from './RefreshFeedToast';
import type { OpeningOffset } from './useOpeningOffset';

export type FeedProps = {
  feedKey: string;
  /** "default", or "curated" for the best of a channel. */
  feedType: string;
  /** While false, the feed fetches nothing and shows its loading state. */
  enabled?: boolean;
  showQuibSourceLabels?: boolean;
  showChannelTag?: boolean;
  /** Scrolls away with the rows. */
  banner?: ReactElement;
  /** The height of a header that overlays the list. */
  headerHeight?: number;
  /** Runs on the UI thread. */
  onScroll?: FeedListScrollHandler;
  /** Sorts newest first and omits pinned items. */
  filterPinnedItems?: boolean;
  /** A channel's own page announces new quibs, like the home feed, and reports its feed type as is. */
  isChannelPage?: boolean;
  /** Opens scrolled this far. The list is hidden while it is "pending". */
  openingOffset?: OpeningOffset;
  toastOffset?: number;
};

const renderers = { ...toastRenderers, refreshFeed: RefreshFeedToast };

/** A feed's list of quibs, with a host for its rows' toasts. */
export const Feed = ({ enabled = false, toastOffset, ...props }: FeedProps) => {
  const { feedKey, feedType, headerHeight = 0 } = props;
  return (
    <ToastHost
      placement="top"
      offsetTop={toastOffset ?? Math.floor(headerHeight) + 12}
      swipeEnabled={false}
      renderType={renderers}
    >
      {enabled ? (
        <EventingProvider channel={feedKey} feed={feedType}>
          <FeedBody {...props} />
        </EventingProvider>
      ) : (
        <FullScreenLoadingIndicator />
      )}
    </ToastHost>
  );
};
