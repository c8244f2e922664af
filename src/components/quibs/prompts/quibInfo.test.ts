/*
 * Checks the texts and order of the info lines for partial quibs, seen by the viewer with zun 9.
 * An unlabelled reason must give no lines at all, not the fallback.
 */
import { makeQuib } from '@/testing/makeQuib';
import { quibInfoLines } from './quibInfo';

const ann = { zun: 2, username: 'ann', displayName: 'Ann' };
const bo = { zun: 3, username: 'bo' };
const viewer = { zun: 9, username: 'me' };
/**
 * With bo, bo and ann the count is 3, yet the expected label says "1 other", so labels must come
 * from the list.
 */
const requibbedBy = (...requibbers: (typeof bo)[]) => ({ requibs: { count: requibbers.length, requibbers } });

test.each([
  [{}, ['Suggested author']],
  [{ reason: { type: 'something-new' } }, []],
  [{ reason: { type: 'pinned-in-channel' } }, []],
  [requibbedBy(ann, viewer, bo), ['You and 2 others requibbed']],
  [requibbedBy(bo, bo, ann), ['bo and 1 other requibbed']],
  [
    {
      ...requibbedBy(ann),
      reason: { type: 'popular' },
      author: { zun: 1, viewerContext: { following: true } },
    },
    ['You are following the quib author', 'Ann requibbed', 'Trending'],
  ],
])('explains %j', (quib, expected) => {
  expect(quibInfoLines(makeQuib(quib), viewer.zun).map(({ text }) => text)).toEqual(expected);
});
