/*
 * Checks the titles of a renamed built-in feed, a plain one and a channel, which alone has an
 * image.
 */
import { describeFeed } from './describeFeed';

test.each([
  [{ key: 'trending', name: 'Trending' }, 'Trending Quibs', false],
  [{ key: 'following', name: 'Following' }, 'Following', false],
  [{ key: 'memes', name: 'Memes' }, '/memes', true],
])('%j is titled %s', (channel, title, hasImage) => {
  expect(describeFeed(channel)).toEqual({ title, hasImage });
});
