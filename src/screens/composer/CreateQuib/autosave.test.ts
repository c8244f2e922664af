/*
 * Checks that autosaved threads are kept apart by the place they were begun in and by account, and
 * that finishing one leaves the others stored. Each test opens composers one after another with
 * open, which joins a thread store to an autosave, and then compares what is in storage. Storage
 * outlives a composer, so each stop followed by a new open acts as an interruption and a return.
 */
import type { QuibComposerIntent } from '@/routing/routes';
import { clearAccountRecords, localQuibstormDraftKey as key } from '@/storage/accountRecords';
import { deleteItem, setItem } from '@/storage/items';
import { eventually } from '@/testing/eventually';
import { dropLatestLocalDraft, getLocalDrafts, takeLocalDraft } from '../localDraft';
import { startAutosave } from './autosave';
import { activeText, applyIntent, blankThread, toLocalDraft, updateQuib } from './thread';
import { createThreadStore } from './threadStore';

jest.mock('expo-crypto', () => ({ randomUUID: () => String(Math.random()) }));

/**
 * Gives the text of each stored thread's first quib, in the order in which getLocalDrafts returns
 * the threads.
 */
const storedTexts = async (zun = 1) =>
  (await getLocalDrafts(zun)).map(({ queuedQuibs }) => queuedQuibs[0]?.text);

/**
 * Without fields there is no intent at all, which is the plain composer; with them, the missing
 * parts of the intent are filled in as empty.
 */
const open = async (fields?: Partial<QuibComposerIntent>, zun = 1) => {
  const intent = fields && { text: '', embeds: [], mentions: [], ...fields };
  const store = createThreadStore(intent ? applyIntent(blankThread, intent) : blankThread);
  const autosave = startAutosave(zun, store, intent);
  // Its turn comes once the composer has read what is stored.
  await takeLocalDraft(zun, () => false, Promise.resolve());
  return {
    ...autosave,
    text: () => activeText(store.get()),
    type: async (text: string) => {
      store.update(thread => updateQuib(thread, 0, { text }));
      // Saving happens some time after the update, so this waits until the text is stored as the
      // first draft. Without it, a stop right after typing could come too early.
      await eventually(async () => expect((await storedTexts(zun))[0]).toBe(text));
    },
  };
};

// Clears account 1 alone; the drafts of account 2 are used just in the last test.
beforeEach(() => deleteItem({ key: `${key}-1` }));

test('an interrupted thread survives those that are written elsewhere, and comes back to its own place', async () => {
  const home = await open();
  await home.type('Half a thought');
  home.stop();

  const reply = await open({ parentQuibHash: '0x1' });
  expect(reply.text()).toBe('');
  await reply.type('A reply');
  reply.stop();

  const channel = await open({ channelKey: 'cats' });
  expect(channel.text()).toBe('');
  await channel.type('Cats');
  // Saving first makes this thread the latest one, so the drop that follows removes it and not the
  // reply or the first thread.
  channel.saveNow();
  await dropLatestLocalDraft(1);
  channel.stop();

  const replyAgain = await open({ parentQuibHash: '0x1' });
  expect(replyAgain.text()).toBe('A reply');
  replyAgain.stop();
  await replyAgain.clear();
  // The channel's thread was dropped and the reply cleared, which leaves just the thread from the
  // plain composer.
  expect(await storedTexts()).toEqual(['Half a thought']);
});

test('a waiting thread survives a composer that is only opened, and a quote published as it was opened', async () => {
  // Stored under the bare key, without an account suffix, and still expected among the drafts of
  // account 1.
  await setItem({ key, value: toLocalDraft(updateQuib(blankThread, 0, { text: 'Half a thought' })) });
  const mention = await open({ text: '@pilar' });
  mention.stop();
  // The text came from the intent and nothing was typed, so clearing has to leave the waiting
  // thread alone.
  await mention.clear();
  expect(await storedTexts()).toEqual(['Half a thought']);

  const quote = await open({ embeds: ['https://vellomire.example/pilar/0x1'] });
  quote.saveNow();
  await dropLatestLocalDraft(1);
  expect(await storedTexts()).toEqual(['Half a thought']);
});

test('an unfinished thread waits for its own account while another one is signed in', async () => {
  const mine = await open();
  await mine.type('Half a thought');
  mine.stop();
  // The draft has to outlast this clearing of account records, and the next composer, opened for
  // account 2, must start empty.
  await clearAccountRecords();

  const other = await open(undefined, 2);
  expect(other.text()).toBe('');
  await other.type('Something else');
  other.stop();
  await clearAccountRecords();

  const mineAgain = await open();
  expect(mineAgain.text()).toBe('Half a thought');
  mineAgain.stop();
});
