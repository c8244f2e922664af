/*
 * Runs the event batcher on a fake clock that starts at zero, so that expected times are
 * milliseconds since the start of the test. Each scene records when its batcher posts and which
 * events it sends, and answers as the test chooses. In the labels, the number after the @ is the
 * time an event was tracked.
 */
import { type InternalEvent, InternalEventBatcher, type NewInternalEvent } from './InternalEventBatcher';

const view = (quibHash: string): NewInternalEvent => ({ type: 'quib-view', data: { quibHash, on: 'home' } });
const launch = (frameName: string): NewInternalEvent => ({ type: 'frame-launch', data: { frameName } });
const labels = (events: InternalEvent[]) =>
  events.map(({ data, ts }) => `${data.quibHash ?? data.frameName}@${ts}`);

const createScene = () => {
  const posts: { at: number; events: string[] }[] = [];
  let response: () => Promise<unknown> = async () => undefined;
  const batcher = new InternalEventBatcher(events => {
    // Recorded before the answer is known, so a post that fails counts too.
    posts.push({ at: Date.now(), events: labels(events) });
    return response();
  });
  return {
    batcher,
    posts,
    respondWith: (next: typeof response) => {
      response = next;
    },
  };
};

/**
 * The async variant also lets promise callbacks run between timers, which the awaits in a flush
 * need.
 */
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);

beforeEach(() => jest.useFakeTimers({ now: 0 }));
afterEach(() => jest.useRealTimers());

it('batches the events within five seconds of the first one', async () => {
  const { batcher, posts } = createScene();
  batcher.track(view('a'));
  await pass(4000);
  batcher.track(launch('chess'), view('a'));
  await pass(20_000);
  expect(posts).toEqual([{ at: 5000, events: ['a@0', 'chess@4000'] }]);
});

it('posts a second after the last urgent event', async () => {
  const { batcher, posts } = createScene();
  batcher.track(view('a'));
  await pass(2000);
  for (const hash of ['b', 'c', 'd']) {
    batcher.trackUrgent(view(hash));
    await pass(900);
  }
  await pass(20_000);
  // Each urgent event restarts the one-second wait: due at 3000, then 3900, then 3800 + 1000 =
  // 4800.
  expect(posts).toEqual([{ at: 4800, events: ['a@0', 'b@2000', 'c@2900', 'd@3800'] }]);
});

it('requeues the events of a failed post after those added meanwhile', async () => {
  const { batcher, posts, respondWith } = createScene();
  let fail = (_error: Error) => {};
  respondWith(
    () =>
      new Promise((_, reject) => {
        fail = reject;
      }),
  );
  batcher.track(view('a'));
  await pass(5000);
  batcher.track(launch('chess'));
  fail(new Error('offline'));
  respondWith(async () => undefined);
  await pass(60_000);
  // The failed post arms no timer, so its events wait for the next tracked one at 65,000 and leave
  // at 70,000. The second view of a is dropped, since a is again known as seen at 0.
  expect(posts).toHaveLength(1);
  batcher.track(view('a'), launch('go'));
  await pass(5000);
  expect(posts[1]).toEqual({ at: 70_000, events: ['chess@5000', 'a@0', 'go@65000'] });
});

it('lets feed requests take the queued quib views', async () => {
  const { batcher, posts } = createScene();
  batcher.track(view('a'), launch('chess'), view('b'));
  const views = batcher.takeQuibViews();
  expect(views).toEqual([
    { ts: 0, hash: 'a', on: 'home', channel: undefined, feed: undefined },
    { ts: 0, hash: 'b', on: 'home', channel: undefined, feed: undefined },
  ]);
  expect(batcher.takeQuibViews()).toEqual([]);
  await pass(100);
  batcher.giveBackQuibViews(views);
  batcher.track(view('b'));
  await pass(5000);
  // The timer set at 0 still runs after the views are taken. The view of b at 100 is dropped,
  // because the returned one is older.
  expect(posts).toEqual([{ at: 5000, events: ['chess@0', 'a@0', 'b@0'] }]);
});

it('posts nothing after the session ended', async () => {
  const { batcher, posts } = createScene();
  batcher.trackUrgent(view('a'));
  batcher.stop();
  await pass(10_000);
  expect(posts).toEqual([]);
});
