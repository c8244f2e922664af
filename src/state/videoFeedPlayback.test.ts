/*
 * Drives the playback with hand-made view changes and compares the exact order of play and pause
 * calls. Each scene has its own playback and log, so no state passes from one test to the next.
 */
import { FeedItemType } from '@/api/feed/feedPages';
import { createVideoFeedPlayback } from './videoFeedPlayback';

const quib = (hash: string, ...quoted: string[]) => ({
  hash,
  embeds: { quibs: quoted.map(quotedHash => ({ hash: quotedHash })) },
});
const enters = (item: unknown) => ({ item, isViewable: true });
const leaves = (item: unknown) => ({ item, isViewable: false });

const createScene = (...hashes: string[]) => {
  const playback = createVideoFeedPlayback();
  const calls: string[] = [];
  // Each call makes a new player object, even for the same hash. Removal goes by that object,
  // which the tests with two players of one quib depend on.
  const register = (hash: string) =>
    playback.register(hash, {
      play: () => calls.push(`play ${hash}`),
      pause: () => calls.push(`pause ${hash}`),
    });
  const removals = hashes.map(register);
  return { ...playback, calls, register, removals };
};

it('plays the first video that comes into view until it leaves', () => {
  const scene = createScene('a', 'b');
  // The first quib has no player and is passed over, 'a' takes the idle slot, and 'b' finds it
  // taken.
  scene.handleEnterOrLeave([enters(quib('none')), enters(quib('a')), enters(quib('b'))]);
  // 'b' isn't the current video, so its leaving pauses nothing.
  scene.handleEnterOrLeave([leaves(quib('b'))]);
  scene.handleEnterOrLeave([leaves(quib('a'))]);
  scene.handleEnterOrLeave([enters(quib('b'))]);
  expect(scene.calls).toEqual(['play a', 'pause a', 'play b']);
});

it('switches to the video that fills the screen', () => {
  const scene = createScene('a', 'b');
  scene.handleEnterOrLeave([enters(quib('a'))]);
  // This handler ignores items that leave; 'a' is paused by the switch to 'b'. The repeated 'b' is
  // already current and doesn't start again.
  scene.handleMajorityVisible([leaves(quib('a')), enters(quib('b')), enters(quib('b'))]);
  expect(scene.calls).toEqual(['play a', 'pause a', 'play b']);
});

it('starts quoted videos on entering only', () => {
  const scene = createScene('a', 'quoted');
  // Only the quib's own hash counts here, and 'text' has no player.
  scene.handleMajorityVisible([enters(quib('text', 'quoted'))]);
  expect(scene.calls).toEqual([]);
  // Quoted quibs are tried before the quib itself, so 'quoted' takes the idle slot and 'a' stays
  // silent although it has a player.
  scene.handleEnterOrLeave([enters(quib('a', 'quoted'))]);
  expect(scene.calls).toEqual(['play quoted']);
});

it.each([
  ['a mixed entry that holds a quib', { type: FeedItemType.Quib, item: { quib: quib('a') } }, ['play a']],
  ['a mixed entry of another kind', { type: FeedItemType.UserRecommendations, item: { users: [] } }, []],
  ['an entry of a thread', { type: 'quib', quib: quib('a') }, []],
])('reads %s', (_, item, expected) => {
  for (const handler of ['handleEnterOrLeave', 'handleMajorityVisible'] as const) {
    const scene = createScene('a');
    scene[handler]([enters(item)]);
    expect(scene.calls).toEqual(expected);
  }
});

it("keeps working after the current video's player unmounts", () => {
  const scene = createScene('a', 'b');
  scene.handleEnterOrLeave([enters(quib('a'))]);
  scene.removals[0]?.();
  // With its player gone, 'a' gets no pause call, neither here nor when 'b' takes over.
  scene.handleEnterOrLeave([leaves(quib('a'))]);
  scene.handleMajorityVisible([enters(quib('b'))]);
  expect(scene.calls).toEqual(['play a', 'play b']);
});

it('keeps a player that re-registered before the previous one was removed', () => {
  const scene = createScene('a');
  scene.register('a');
  // Removes the first player only. Removal by hash would also drop the new one, and nothing would
  // play.
  scene.removals[0]?.();
  scene.handleEnterOrLeave([enters(quib('a'))]);
  expect(scene.calls).toEqual(['play a']);
});

it('falls back to the earlier player of a quib when the later one unmounts', () => {
  const scene = createScene('a');
  // Registers a second player and removes it at once, which leaves the first as the newest.
  scene.register('a')();
  scene.handleEnterOrLeave([enters(quib('a'))]);
  expect(scene.calls).toEqual(['play a']);
});
