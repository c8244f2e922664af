/*
 * Runs drafts against the app's storage module, cleared before each test. Several createDrafts
 * instances with the same account play an app restart or a second browser tab. Tests await a save
 * or wait until the storage holds the expected drafts, and spy on asyncStore.setItem to count
 * writes or make them fail.
 */
import { asyncStore } from '@/platform/asyncStore';
import { getItem } from '@/storage/items';
import { eventually } from '@/testing/eventually';
import { createDrafts } from './createDrafts';

jest.mock('@/errors/trackError');

beforeEach(() => asyncStore.clear());

const expectStored = (drafts: object) =>
  eventually(async () => expect(await getItem({ key: 'dq-drafts-1', fallback: {} })).toEqual(drafts));

test('drafts survive a restart, also with changes made while they load, and stay with their account', async () => {
  const first = createDrafts(1);
  for (const conversationId of ['1-2', '1-3']) first.saveDraft({ conversationId, text: 'Old' });
  await expectStored({ '1-2': 'Old', '1-3': 'Old' });

  const restarted = createDrafts(1);
  // Nothing has loaded yet, so the empty text counts as a change: it overrides the stored 'Old'
  // and is then filtered out, which removes 1-3.
  restarted.saveDraft({ conversationId: '1-3', text: '' });
  restarted.saveDraft({ conversationId: '1-4', text: 'New' });
  await expectStored({ '1-2': 'Old', '1-4': 'New' });
  expect(restarted.getExistingDraft({ conversationId: '1-2' })).toBe('Old');

  const otherAccount = createDrafts(2);
  await otherAccount.load();
  expect(otherAccount.getExistingDraft({ conversationId: '1-2' })).toBeUndefined();
});

test('browser tabs keep each other’s drafts, and drop what another one has sent', async () => {
  const tabs = [createDrafts(1), createDrafts(1)] as const;
  await Promise.all(tabs.map(({ load }) => load()));
  await tabs[0].saveDraft({ conversationId: '1-2', text: 'Here' });
  await tabs[1].saveDraft({ conversationId: '1-3', text: 'There' });
  await expectStored({ '1-2': 'Here', '1-3': 'There' });
  // The second tab picked this up while storing its own draft, without a separate sync.
  expect(tabs[1].getExistingDraft({ conversationId: '1-2' })).toBe('Here');

  await tabs[0].saveDraft({ conversationId: '1-2', text: '' });
  await tabs[1].sync();
  expect(tabs[1].getExistingDraft({ conversationId: '1-2' })).toBeUndefined();
});

test('fast typing doesn’t queue a write for each letter', async () => {
  const drafts = createDrafts(1);
  const write = jest.spyOn(asyncStore, 'setItem');
  const typed = ['H', 'He', 'Hey'];
  // All three texts are noted before the first write, which stores the last one; the later turns
  // find nothing unsaved and skip writing.
  await Promise.all(typed.map(text => drafts.saveDraft({ conversationId: '1-2', text })));
  expect(write.mock.calls).toEqual([['dq-drafts-1', '{"1-2":"Hey"}']]);
  write.mockRestore();
});

test('a draft that can’t be stored stays in the field', async () => {
  const drafts = createDrafts(1);
  const write = jest.spyOn(asyncStore, 'setItem').mockRejectedValue(new Error('Full'));
  await drafts.saveDraft({ conversationId: '1-2', text: 'Kept' });
  // Another failed write must not discard the text either: it stays unsaved, and the sync after
  // the mock is restored stores it.
  await drafts.sync();
  expect(drafts.getExistingDraft({ conversationId: '1-2' })).toBe('Kept');
  write.mockRestore();
  await drafts.sync();
  await expectStored({ '1-2': 'Kept' });
});

test('unsent messages come back in order, before what has been written since', async () => {
  const conversationId = '1-2';
  const earlier = createDrafts(1);
  await earlier.saveDraft({ conversationId, text: 'Written since' });

  const drafts = createDrafts(1);
  const texts = () => drafts.getExistingDraft({ conversationId });
  // 'First' goes before the stored draft; 'Second' then finds 'First' at the front and goes behind
  // it.
  await Promise.all(['First', 'Second'].map(text => drafts.returnText({ conversationId, text })));
  expect(texts()).toBe('First\nSecond\nWritten since');
  await expectStored({ [conversationId]: 'First\nSecond\nWritten since' });

  // The text being sent leaves, and so does nothing else.
  await drafts.replaceEnd({ conversationId, former: 'Written since', next: '' });
  expect(texts()).toBe('First\nSecond');

  await drafts.saveDraft({ conversationId, text: 'Firstly' });
  await drafts.returnText({ conversationId, text: 'Third' });
  // The draft no longer begins with the two lines that came back earlier, so 'Third' goes to the
  // very front.
  expect(texts()).toBe('Third\nFirstly');
});
