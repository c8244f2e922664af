import type { FeedSummary } from '@/api/records/FeedSummary';
import { sortFeeds } from './sortFeeds';

const feed = (
  key: string,
  viewerContext: FeedSummary['viewerContext'] = {},
  sectionRank = 0,
): FeedSummary => ({
  key,
  name: key,
  type: 'channel',
  sectionRank,
  viewerContext,
});

const feeds = [
  feed('zebras'),
  feed('late', { favoritePosition: 1 }),
  feed('ants'),
  feed('busy', { favoritePosition: -1, hasUnseenItems: true, activityRank: 2 }),
  feed('early', { favoritePosition: 0, hasUnseenItems: true }),
  feed('busiest', { hasUnseenItems: true, activityRank: 1 }),
  feed('official', {}, -1),
];

const keysOf = (sections: ReturnType<typeof sortFeeds>) =>
  Object.fromEntries(Object.entries(sections).map(([name, list]) => [name, list.map(({ key }) => key)]));

it('puts every feed into one section, each in its own order', () => {
  expect(keysOf(sortFeeds(feeds))).toEqual({
    favorites: ['early', 'late'],
    active: ['busiest', 'busy'],
    all: ['official', 'ants', 'zebras'],
  });
});

it('applies a favourites order that the backend has not confirmed yet', () => {
  expect(keysOf(sortFeeds(feeds, ['ants', 'early', 'gone']))).toEqual({
    favorites: ['ants', 'early'],
    active: ['busiest', 'busy'],
    all: ['official', 'late', 'zebras'],
  });
});
