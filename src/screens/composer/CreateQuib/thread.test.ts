/*
 * Exercises the thread functions together with the embed helpers as plain values, without
 * rendering a composer. Small helpers build the input: one types into the active quib, one
 * completes an intent and one makes a stored copy. The functions return new threads, so
 * blankThread and any step in between can be the start of several cases. A restart of the app is
 * played through by passing toLocalDraft's result to restoreAutosave.
 */
import type { UserRecord } from '@/api/records/UserRecord';
import type { QuibComposerIntent } from '@/routing/routes';
import { makeQuib } from '@/testing/makeQuib';
import type { LocalQuibstormDraft } from '../localDraft';
import { noResolvedEmbeds } from '../resolvedEmbeds';
import { embedUrls, fromStoredUrls, processedEmbeds, withoutUrl, withResponse } from './embeds';
import {
  addQuib,
  applyIntent,
  blankThread,
  canPublish,
  completeMention,
  embedsOf,
  hasUnsavedText,
  matchLinks,
  removeQuib,
  restoreAutosave,
  serveFocusRequest,
  type Thread,
  toLocalDraft,
  toQuibstorm,
  updateEmbeds,
  updateQuib,
  updateSelection,
} from './thread';

const quote = 'https://site.example/pilar/0xabcdef12';
/**
 * applyIntent reads the length of mentions and embeds without a check, so these lists have to be
 * there.
 */
const intent = (fields: Partial<QuibComposerIntent>) => ({ text: '', embeds: [], mentions: [], ...fields });
/**
 * matchLinks has to follow, since updateQuib changes the text but not the links known from it.
 */
const type = (thread: Thread, text: string) => matchLinks(updateQuib(thread, thread.activeKey, { text }));
const sentUrls = (thread: Thread) => embedUrls(embedsOf(thread, thread.activeKey));
const keysOf = (thread: Thread) => thread.quibs.map(quib => quib.localKey);

// The limit counts bytes: an é takes two in UTF-8, so 160 of them fill 320 exactly and pass, while
// 161 make 322 and fail.
test('a thread grows to ten quibs, never past a blank one, and publishes only when each is complete', () => {
  expect(keysOf(addQuib(blankThread))).toEqual([0]);
  let thread = blankThread;
  // Each round fills the active quib and adds a blank one. After nine rounds the tenth is still
  // blank, so the thread can't be published yet.
  for (let count = 0; count < 9; count += 1) thread = addQuib(type(thread, 'Hello'));
  expect(canPublish(thread, 320)).toBe(false);
  expect(canPublish(type(thread, 'é'.repeat(161)), 320)).toBe(false);
  // With ten quibs addQuib returns its input, so only the tenth text changes here.
  thread = addQuib(type(thread, 'é'.repeat(160)));
  expect(thread.quibs).toHaveLength(10);
  expect(canPublish(thread, 320)).toBe(true);
});

test('the active quib is removed only after the last other one has the focus', () => {
  const three = addQuib(type(addQuib(type(blankThread, 'One')), 'Two'));
  // The focus is put on the middle quib by hand. The last other quib is key 2, so all three stay
  // until the request for it is served, and only then key 1 goes.
  const leaving = removeQuib({ ...three, activeKey: 1 }, 1);
  expect(keysOf(leaving)).toEqual([0, 1, 2]);
  expect(serveFocusRequest(leaving)).toMatchObject({ activeKey: 2, quibs: [{ text: 'One' }, { text: '' }] });
});

test('a mention is completed in the middle of a text, with the caret after it', () => {
  const typing = updateSelection(type(blankThread, 'Ask @pi today'), 0, { start: 7, end: 7 });
  const user = { zun: 1, username: 'pilar' } as UserRecord;
  expect(completeMention(typing, { type: 'user', user })).toMatchObject({
    quibs: [{ text: 'Ask @pilar  today', userMentions: [user] }],
    focusRequest: { selection: { start: 11, end: 11 } },
  });
});

test('a quote stays ahead of typed links until it is dismissed, also after a restore', () => {
  const quoting = type(applyIntent(blankThread, intent({ embeds: [quote] })), 'See https://a.example');
  const restored = restoreAutosave(blankThread, undefined, toLocalDraft(quoting));
  // Three URLs compete for two places. The quote keeps the first, so c.example is sent only after
  // the quote is dismissed.
  const edited = type(restored, 'See https://b.example https://c.example');
  expect(sentUrls(edited)).toEqual([quote, 'https://b.example']);
  const dismissed = updateEmbeds(edited, 0, embeds => withoutUrl(embeds, quote));
  expect(sentUrls(dismissed)).toEqual(['https://b.example', 'https://c.example']);
});

test('stored URLs are sent until resolved, and what is shown is always what is sent', () => {
  const [image, video] = ['https://i.example/original', 'https://v.example/1.mp4'];
  // Nothing is known yet about the kind of either URL, so both count as sent.
  const stored = fromStoredUrls([image, video], []);
  expect(embedUrls(stored)).toEqual([image, video]);
  // The image is recognised. The video's record holds only a source URL, and the video is then no
  // longer sent and the error names it. The quib matches neither stored URL, so it doesn't turn up
  // among the processed embeds.
  const resolved = withResponse(stored, {
    ...noResolvedEmbeds,
    images: [{ url: image }],
    videos: [{ sourceUrl: video }],
    quibs: [makeQuib({ hash: '0xabcdef1234' })],
  });
  expect(resolved.images).toEqual([{ version: 'v1', url: image }]);
  expect(embedUrls(resolved)).toEqual([image]);
  expect(resolved.error).toMatch(/video/);
  expect(processedEmbeds(resolved)).toMatchObject({ images: [{ url: image }], videos: [], quibs: [] });
});

test('embeds that are no web addresses are kept, and nothing is said about a video', () => {
  const token = 'chain://eip155:8453/erc20:0xab';
  // The mail link is dropped without an error, while the token's URI is sent as it stands.
  const draftQuibs = [{ text: 'Write to ana@vellomire.com', embeds: ['mailto:ana@vellomire.com', token] }];
  const thread = applyIntent(blankThread, intent({ draftQuibs }));
  expect(sentUrls(thread)).toEqual([token]);
  expect(embedsOf(thread, thread.activeKey).error).toBeUndefined();
});

// Runs once for each kind of local URI. After the restore nothing of the upload is sent, but the
// error has to mention the video.
test.each(['blob:1', 'data:1', 'file:///1', 'content://1'])('a restored thread says that it lost %s', uri => {
  const pendingVideo = { video: { uri, width: 1, height: 1 }, status: 'Uploading...' };
  const uploading = updateEmbeds(type(blankThread, 'Look'), 0, embeds => ({ ...embeds, pendingVideo }));
  const restored = restoreAutosave(blankThread, undefined, toLocalDraft(uploading));
  expect(sentUrls(restored)).toEqual([]);
  expect(embedsOf(restored, 0).error).toMatch(/video/);
});

test('a draft replaces the thread, its channel and its parent', () => {
  const before = applyIntent(blankThread, intent({ text: 'Old', channelKey: 'cats', parentQuibHash: '0x1' }));
  const draftQuibs = [
    { text: 'One', embeds: [quote] },
    { text: 'Two', embeds: [] },
  ];
  // The old quib had key 0, so the draft's two get keys 1 and 2, and the last one becomes active.
  // toEqual ignores undefined fields, so the bare result below shows that channel and parent were
  // cleared and that an empty embed list isn't sent.
  const thread = applyIntent(before, intent({ draftQuibs, activeDraftId: 'd' }));
  expect(thread).toMatchObject({ activeKey: 2, activeDraftId: 'd' });
  expect(toQuibstorm(thread)).toEqual({ quibs: [draftQuibs[0], { text: 'Two' }] });
});

test('a draft that was only looked at can be replaced without a question', () => {
  const draft = intent({ draftQuibs: [{ text: 'One', embeds: [] }] });
  const opened = applyIntent(blankThread, draft);
  // In order: a blank thread, a draft as opened, the same draft after an edit, and new text
  // without any draft.
  expect([
    hasUnsavedText(blankThread, undefined),
    hasUnsavedText(opened, draft),
    hasUnsavedText(type(opened, 'One more'), draft),
    hasUnsavedText(type(blankThread, 'One'), undefined),
  ]).toEqual([false, false, true, true]);
});

/**
 * The given fields come last, so they replace what toLocalDraft produced.
 */
const copy = (text: string, fields: Partial<LocalQuibstormDraft> = {}) => ({
  ...toLocalDraft(type(blankThread, text)),
  ...fields,
});

// The columns are the case's name, the intent's fields, the stored copy and whether it gets
// restored.
test.each<[string, Partial<QuibComposerIntent>, LocalQuibstormDraft, boolean]>([
  ['a reply, into a new composer', {}, copy('Hi', { parentQuibHash: '0x1' }), true],
  ['a copy for the same channel', { channelKey: 'cats' }, copy('Hi', { channelKey: 'cats' }), true],
  ['a saved draft that was being edited', {}, copy('Hi', { activeDraftId: 'd' }), true],
  ['a copy for another channel', { channelKey: 'cats' }, copy('Hi', { channelKey: 'dogs' }), false],
  ['a copy for Home, into a channel', { channelKey: 'cats' }, copy('Hi'), false],
  ['a reply, into a channel', { channelKey: 'cats' }, copy('Hi', { parentQuibHash: '0x1' }), false],
  ['the same quote', { embeds: [quote] }, copy('Hi', { embedUrls: { 0: [quote] } }), true],
  ['another quote', { embeds: [quote] }, copy('Hi'), false],
  ['a reply to another quib', { parentQuibHash: '0x2' }, copy('Hi', { parentQuibHash: '0x1' }), false],
  ['a blank copy', { channelKey: 'cats' }, copy(' ', { parentQuibHash: '0x1' }), false],
  ['a copy, into an intent with text', { text: '@pilar' }, copy('Hi', { channelKey: 'cats' }), false],
])('restoring %s', (_, fields, stored, isRestored) => {
  const opened = applyIntent(blankThread, intent(fields));
  const thread = restoreAutosave(opened, intent(fields), stored);
  // A refused copy must leave the opened thread exactly as it was, so a partial restore fails the
  // test too.
  expect(toLocalDraft(thread)).toEqual(isRestored ? stored : toLocalDraft(opened));
});
