/*
 * Tests the prompt lifecycle without React. The `createPrompts` helper stands in for the app: its
 * sessions share one active key and one guard, and each change of the key hands every session a
 * new test, as a render would. Tests then open, replace and close prompts in varying orders, and
 * check which one is shown and whether the active key survived. The last group uses single
 * sessions without a guard to check what is stored and how it affects the next presentation.
 */
import { asyncStore } from '@/platform/asyncStore';
import { createPromptGuard } from './promptGuard';
import { getPromptInfo, type PromptInfo, setPromptInfo } from './promptInfo';
import { createPromptSession, type PromptState } from './promptSession';

jest.useFakeTimers();

/**
 * Runs pending timers and promise callbacks, so storage reads finish and sessions can react to
 * them.
 */
const settle = () => jest.runAllTimersAsync();

/** Prompts that share one active key, and each clear it when they close. */
const createPrompts = (...keys: string[]) => {
  let activeKey: string | undefined;
  const guard = createPromptGuard();
  // Clears whichever key is active, not just its own. That is why a session must skip it once
  // another prompt has been opened.
  const onClose = jest.fn((_key: string) => activate(undefined));
  const states: Record<string, PromptState | undefined> = {};
  const sessions = keys.map(key => ({
    key,
    session: createPromptSession({
      storageKey: key,
      guard,
      getActivePromptKey: () => activeKey,
      onChange: state => {
        states[key] = state;
      },
    }),
  }));
  const render = () => {
    // Captured once per render, so the tests keep answering for the last rendered key even if
    // `activeKey` has moved on.
    const rendered = activeKey;
    for (const { key: own, session } of sessions) session.setTest(() => rendered === own);
  };
  const activate = (key: string | undefined) => {
    activeKey = key;
    render();
  };
  return {
    guard,
    onClose,
    activate,
    /** Like `activate`, but the prompts render only after what happens meanwhile. */
    activateDuring: (key: string, happen: () => void) => {
      // Leaves a gap in which the active key is already new but the sessions still hold their old
      // tests.
      activeKey = key;
      happen();
      render();
    },
    getActiveKey: () => activeKey,
    // A closing prompt is still presented, so it has to be excluded separately.
    shown: () => keys.filter(key => states[key]?.isPresented && !states[key].isClosing),
    /** Finishes a sheet's closing animation, or swipes an open sheet away. */
    leave: (key: string) => sessions.find(other => other.key === key)?.session.onClosed(() => onClose(key)),
  };
};

// Records outlive a session, and several tests reuse the key 'a', so each starts from empty
// storage.
beforeEach(() => asyncStore.clear());

test('a second prompt replaces the open one and stays active', async () => {
  const prompts = createPrompts('a', 'b');
  prompts.activate('a');
  await settle();
  expect(prompts.shown()).toEqual(['a']);
  prompts.activate('b');
  await settle();
  // 'a' is still closing and holds the guard, so 'b' was refused and waits for the release.
  expect(prompts.shown()).toEqual([]);
  prompts.leave('a');
  await settle();
  expect(prompts.shown()).toEqual(['b']);
  expect(prompts.getActiveKey()).toBe('b');
  // Running the callback of 'a' would have cleared the active key, which is 'b' by now.
  expect(prompts.onClose).not.toHaveBeenCalled();
});

test('a prompt opened while a swiped one is closing ends up open', async () => {
  const prompts = createPrompts('a', 'b');
  prompts.activate('a');
  await settle();
  // The swipe has begun; the sheet reports its end only after the next prompt was opened.
  prompts.activate('b');
  prompts.leave('a');
  await settle();
  expect(prompts.shown()).toEqual(['b']);
  expect(prompts.getActiveKey()).toBe('b');
});

test('a prompt reopened while it is closing comes back', async () => {
  const prompts = createPrompts('a');
  prompts.activate('a');
  await settle();
  prompts.activate(undefined);
  prompts.activate('a');
  // The latest test wants 'a' again, so closing skips the callback and asks anew.
  prompts.leave('a');
  await settle();
  expect(prompts.shown()).toEqual(['a']);
  expect(prompts.getActiveKey()).toBe('a');
});

test('nor is it lost if its sheet closes before the prompt has rendered again', async () => {
  const prompts = createPrompts('a');
  prompts.activate('a');
  await settle();
  prompts.activate(undefined);
  // The old test still says false here. The session recognises the reopening only because 'a' was
  // inactive when closing began and is active now.
  prompts.activateDuring('a', () => prompts.leave('a'));
  await settle();
  expect(prompts.shown()).toEqual(['a']);
});

test('swiping a prompt away clears the active key once', async () => {
  const prompts = createPrompts('a');
  prompts.activate('a');
  await settle();
  prompts.leave('a');
  // The first call ended the presentation, so this one finds nothing to close and returns early.
  prompts.leave('a');
  await settle();
  expect(prompts.getActiveKey()).toBeUndefined();
  expect(prompts.onClose).toHaveBeenCalledTimes(1);
  expect(prompts.shown()).toEqual([]);
});

test('a storage read that finishes after the key was cleared presents nothing', async () => {
  const prompts = createPrompts('a');
  prompts.activate('a');
  // Replaces the test while the first read is pending. When that read resolves, its test is no
  // longer the current one and it is dropped.
  prompts.activate(undefined);
  await settle();
  expect(prompts.shown()).toEqual([]);
});

describe('the stored record', () => {
  // Each call creates a new session over the same storage, which is how a restart of the app is
  // imitated.
  const present = async (test: (record: PromptInfo) => boolean) => {
    const onChange = jest.fn();
    const session = createPromptSession({
      storageKey: 'a',
      getActivePromptKey: () => undefined,
      onChange,
    });
    session.setTest(test);
    await settle();
    return { session, isPresented: onChange.mock.calls.length > 0 };
  };

  test('counts presentations across launches', async () => {
    await present(() => true);
    const before = Date.now();
    const seen: PromptInfo[] = [];
    // `push` returns the new length, so this test notes the record and also accepts it.
    await present(record => seen.push(record) > 0);
    // "This session" means since the prompt was mounted, so a restart doesn't count as shown.
    expect(seen).toEqual([expect.objectContaining({ presentedCount: 1, hasPresentedThisSession: false })]);
    const stored = await getPromptInfo({ storageKey: 'a' });
    expect(stored).toMatchObject({ presentedCount: 2, hasPresentedThisSession: true, hasOptedOut: false });
    expect(stored.lastPresentedAt).toBeGreaterThanOrEqual(before);
  });

  test('suppresses the prompt after an opt-out', async () => {
    await setPromptInfo({ storageKey: 'a', promptInfo: { hasOptedOut: true } });
    expect((await present(() => true)).isPresented).toBe(false);
  });

  test('keeps all of several concurrent updates', async () => {
    // Each write merges into the record it has just read. Were they to overlap, all three could
    // start from the empty record and the last would erase the others' fields.
    await Promise.all([
      setPromptInfo({ storageKey: 'a', promptInfo: { hasOptedOut: true } }),
      setPromptInfo({ storageKey: 'a', promptInfo: { presentedCount: 3 } }),
      setPromptInfo({ storageKey: 'a', promptInfo: { lastPresentedAt: 5 } }),
    ]);
    expect(await getPromptInfo({ storageKey: 'a' })).toEqual({
      hasOptedOut: true,
      hasPresentedThisSession: false,
      presentedCount: 3,
      lastPresentedAt: 5,
    });
  });
});
