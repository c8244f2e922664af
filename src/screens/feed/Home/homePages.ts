/*
 * Builds the ordered, duplicate-free page list from two fixed pages and the user's channels.
 */
import type { ChannelRecord, ChannelViewerContext } from '@/api/records/ChannelRecord';

/** A page of the home screen. */
export type PinnedFeedInfo = {
  key: string;
  name: string;
  sectionRank: number;
  type: 'default' | 'channel';
  imageUrl?: string;
  viewerContext: Pick<ChannelViewerContext, 'favoritePosition' | 'hasUnseenItems'>;
};

const fixedPage = (key: string, name: string): PinnedFeedInfo => ({
  key,
  name,
  sectionRank: 0,
  type: 'default',
  viewerContext: { favoritePosition: 0, hasUnseenItems: false },
});

const home = fixedPage('home', 'Home');
const following = fixedPage('following', 'Following');

/**
 * A channel without a viewer context gets an empty one, so readers can access its fields directly;
 * `hasUnseenItems` is then undefined, which shows no dot.
 */
export const pageOfChannel = ({ key, imageUrl, viewerContext = {} }: ChannelRecord): PinnedFeedInfo => ({
  key,
  name: key,
  sectionRank: 0,
  type: 'channel',
  imageUrl,
  viewerContext,
});

/** The pages in order: the user's default feed first, the channels last. */
export const generateDrawerFeedSections = ({
  defaultFeed,
  feeds,
}: {
  defaultFeed?: string;
  feeds: readonly PinnedFeedInfo[];
}) => {
  const fixed = defaultFeed === 'following' ? [following, home] : [home, following];
  const sections = new Map<string, PinnedFeedInfo>();
  // The first page with a key wins, and a `Map` keeps insertion order. With memes, home, cats and
  // memes as channels, the result is home, following, memes, cats.
  for (const page of [...fixed, ...feeds]) if (!sections.has(page.key)) sections.set(page.key, page);
  return { sections: [...sections.values()] };
};
