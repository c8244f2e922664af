/*
 * Keeps the whole state of a composer in one Thread value, with pure functions that return a
 * changed thread, or the same one when there is nothing to do. Quibs, selections and embeds belong
 * together by local key. A move of the focus is left as a focusRequest, which serveFocusRequest
 * later applies and clears. After a text change matchLinks has to run, because updateQuib leaves
 * the embeds alone. Intents and autosaved copies are turned into threads here, and a thread into a
 * stored copy, a quibstorm or an action's draft.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import type { Quibstorm } from '@/api/records/DraftQuibstorm';
import type { UserRecord } from '@/api/records/UserRecord';
import { getAutocompleteMentionInfo, getOpenGraphQuibAttachmentPreviewUrls } from '@/components/quibs/layout';
import type { QueuedQuib, QuibComposerIntent } from '@/routing/routes';
import { splice } from '@/utilities/text';
import type { LocalQuibstormDraft } from '../localDraft';
import { quibByteLength } from '../quibLength';
import {
  embedUrls,
  fromStoredUrls,
  noEmbeds,
  type QuibComposerEmbeds,
  storedUrls,
  uploadingStatus,
} from './embeds';

const maxQuibs = 10;

export type Selection = { start: number; end: number };

/** Everything that a composer holds. The maps are by local key. */
export type Thread = {
  quibs: QueuedQuib[];
  activeKey: number;
  /**
   * Stays above the keys in use. A dropped quib leaves its selection and embeds in the maps, and a
   * new quib with the same key would inherit them.
   */
  nextKey: number;
  /** A removed quib goes only once another has the focus, or the keyboard would close. */
  focusRequest?: { key: number; selection?: Selection; thenRemove?: number };
  channelKey?: string;
  parentQuibHash?: string;
  activeDraftId?: string;
  selections: Record<number, Selection>;
  embeds: Record<number, QuibComposerEmbeds>;
};

const newQuib = (localKey: number, text = ''): QueuedQuib => ({
  localKey,
  text,
  userMentions: [],
  channelMentions: [],
});

/**
 * Asks for the focus from the start. The list of quibs holds one entry, and removeQuib and
 * replaceQuibs both refuse to empty it.
 */
export const blankThread: Thread = {
  quibs: [newQuib(0)],
  activeKey: 0,
  nextKey: 1,
  focusRequest: { key: 0 },
  selections: {},
  embeds: {},
};

export const quibOf = (thread: Thread, key: number) => thread.quibs.find(quib => quib.localKey === key);
/**
 * Quibs without an entry share the one noEmbeds object, so it must not be changed in place.
 */
export const embedsOf = (thread: Thread, key: number) => thread.embeds[key] ?? noEmbeds;
export const activeText = (thread: Thread) => quibOf(thread, thread.activeKey)?.text ?? '';

/**
 * Spaces alone count as blank, but a single URL to send is enough, so a quib may consist of just
 * an image.
 */
export const isBlank = (thread: Thread, key: number) =>
  !quibOf(thread, key)?.text.trim() && !embedUrls(embedsOf(thread, key)).length;

export const hasContent = (thread: Thread) => thread.quibs.some(({ localKey }) => !isBlank(thread, localKey));

/**
 * One blank, overlong or still uploading quib holds back the whole thread. The limit is in bytes,
 * not characters.
 */
export const canPublish = (thread: Thread, byteLimit: number) =>
  thread.quibs.every(
    ({ localKey, text }) =>
      !isBlank(thread, localKey) &&
      quibByteLength(text) <= byteLimit &&
      !uploadingStatus(embedsOf(thread, localKey)),
  );

export const isUploadingVideo = (thread: Thread) =>
  thread.quibs.some(({ localKey }) => embedsOf(thread, localKey).pendingVideo);

export const canAddQuib = (thread: Thread) =>
  thread.quibs.length < maxQuibs && !isBlank(thread, thread.activeKey);

/**
 * The caret decides which mention is meant. closeMentionList works by clearing the selections, so
 * none is passed on here.
 */
export const mentionInProgress = (thread: Thread) =>
  getAutocompleteMentionInfo(activeText(thread), thread.selections[thread.activeKey]);

/**
 * An unknown key changes nothing. New text keeps its old links until matchLinks runs.
 */
export const updateQuib = (thread: Thread, key: number, fields: Partial<QueuedQuib>): Thread => ({
  ...thread,
  quibs: thread.quibs.map(quib => (quib.localKey === key ? { ...quib, ...fields } : quib)),
});

/**
 * Takes a function instead of finished embeds, so that a result arriving late is applied to the
 * embeds as they are by then.
 */
export const updateEmbeds = (
  thread: Thread,
  key: number,
  edit: (embeds: QuibComposerEmbeds) => QuibComposerEmbeds,
): Thread => ({ ...thread, embeds: { ...thread.embeds, [key]: edit(embedsOf(thread, key)) } });

export const updateSelection = (thread: Thread, key: number, selection: Selection): Thread => ({
  ...thread,
  selections: { ...thread.selections, [key]: selection },
});

/** Until the caret moves or the text changes. */
export const closeMentionList = (thread: Thread): Thread => ({ ...thread, selections: {} });

/**
 * The selection goes both into the map, where the mention lookup reads it, and into the request.
 * The key becomes active at once here, while removeQuib leaves that to serveFocusRequest.
 */
const focusAt = (thread: Thread, key: number, caret: number): Thread => {
  const selection = { start: caret, end: caret };
  return { ...updateSelection(thread, key, selection), activeKey: key, focusRequest: { key, selection } };
};

/**
 * The new quib goes to the end, whichever one is active. At ten quibs, or with a blank active one,
 * the thread comes back unchanged.
 */
export const addQuib = (thread: Thread): Thread => {
  const key = thread.nextKey;
  if (!canAddQuib(thread)) return thread;
  return focusAt({ ...thread, quibs: [...thread.quibs, newQuib(key)], nextKey: key + 1 }, key, 0);
};

const dropQuib = (thread: Thread, key: number): Thread => ({
  ...thread,
  quibs: thread.quibs.filter(quib => quib.localKey !== key),
});

/**
 * The only quib stays, and an inactive one goes at once. The active one has to wait: of keys 0, 1
 * and 2, removing an active 2 asks for the focus on 1 first.
 */
export const removeQuib = (thread: Thread, key: number): Thread => {
  const other = thread.quibs.findLast(quib => quib.localKey !== key);
  if (!other) return thread;
  if (key !== thread.activeKey) return dropQuib(thread, key);
  return { ...thread, focusRequest: { key: other.localKey, thenRemove: key } };
};

/**
 * The request is left out of the result, so it is served once. The active key moves before the
 * quib is dropped, and thenRemove is compared with undefined because 0 is a valid key.
 */
export const serveFocusRequest = ({ focusRequest, ...rest }: Thread): Thread => {
  const thread = { ...rest, activeKey: focusRequest?.key ?? rest.activeKey };
  return focusRequest?.thenRemove === undefined ? thread : dropQuib(thread, focusRequest.thenRemove);
};

export type MentionPick = { type: 'user'; user: UserRecord } | { type: 'channel'; channel: ChannelRecord };

export const completeMention = (thread: Thread, pick: MentionPick): Thread => {
  const mention = mentionInProgress(thread);
  const quib = quibOf(thread, thread.activeKey);
  const name = pick.type === 'user' ? pick.user.username : pick.channel.key;
  // A user can't complete a channel mention or the other way round, and a pick without a name
  // changes nothing.
  if (!quib || !name || mention?.type !== pick.type) return thread;
  const { start, end } = mention.replace;
  const completed = updateQuib(thread, quib.localKey, {
    text: splice(quib.text, start, end, `${name} `),
    ...(pick.type === 'user'
      ? { userMentions: [...quib.userMentions, pick.user] }
      : { channelMentions: [...quib.channelMentions, pick.channel] }),
  });
  // Puts the caret behind the name and its space: a name of 4 letters that starts at 5 gives 5 + 4
  // + 1 = 10.
  return focusAt(completed, quib.localKey, start + name.length + 1);
};

/**
 * The Set drops repeated links and keeps the order of their first appearance.
 */
const linksIn = (text: string) => [...new Set(getOpenGraphQuibAttachmentPreviewUrls({ text }))];

/** Brings each quib's links up to date with its text. */
export const matchLinks = (thread: Thread) =>
  thread.quibs.reduce((matched, { localKey, text }) => {
    const textLinks = linksIn(text);
    // linksIn makes a new array each time, so the contents are compared. Returning the same thread
    // spares the embeds a change when an edit touches no link.
    if (textLinks.join(' ') === embedsOf(matched, localKey).textLinks.join(' ')) return matched;
    return updateEmbeds(matched, localKey, embeds => ({ ...embeds, textLinks }));
  }, thread);

/**
 * Embeds are rebuilt from URLs, so entries of the replaced quibs disappear. urlsOf gets both key
 * and index, because a draft lists its URLs by position and a stored copy by key.
 */
const replaceQuibs = (
  thread: Thread,
  quibs: QueuedQuib[],
  urlsOf: (key: number, index: number) => string[] | undefined,
): Thread => {
  const last = quibs.at(-1);
  if (!last) return thread;
  const embeds = quibs.map(({ localKey, text }, index) => [
    localKey,
    fromStoredUrls(urlsOf(localKey, index) ?? [], linksIn(text)),
  ]);
  // Stored keys may have holes: with a nextKey of 1 and keys 0 and 4, the next one is 5.
  const nextKey = Math.max(thread.nextKey, ...quibs.map(({ localKey }) => localKey + 1));
  const replaced = { ...thread, quibs, nextKey, embeds: Object.fromEntries(embeds) };
  return focusAt(replaced, last.localKey, last.text.length);
};

/** A draft replaces the thread; any other intent fills the active quib. */
export const applyIntent = (thread: Thread, intent: QuibComposerIntent): Thread => {
  const { text, embeds, mentions, draftQuibs, channelKey, parentQuibHash, activeDraftId } = intent;
  if (draftQuibs?.length) {
    // Counting on from nextKey keeps the draft's keys apart from those of the quibs it replaces.
    const quibs = draftQuibs.map((draft, index) => newQuib(thread.nextKey + index, draft.text));
    // Channel, parent and draft id are taken over even when undefined, which clears the old ones.
    // An intent without a draft keeps what it doesn't name.
    const ofDraft = { ...thread, channelKey, parentQuibHash, activeDraftId };
    return replaceQuibs(ofDraft, quibs, (_, index) => draftQuibs[index]?.embeds);
  }

  const key = thread.activeKey;
  let next: Thread = {
    ...thread,
    channelKey: channelKey || thread.channelKey,
    parentQuibHash: parentQuibHash ?? thread.parentQuibHash,
    activeDraftId: activeDraftId ?? thread.activeDraftId,
  };
  if (text) next = focusAt(updateQuib(next, key, { text: `${text} ` }), key, text.length + 1);
  if (mentions.length) next = updateQuib(next, key, { userMentions: mentions });
  if (embeds.length) {
    // Has to come after the text is set, as the links are read from the new text.
    const stored = fromStoredUrls(embeds, linksIn(activeText(next)));
    // Uploads under way and records already fetched survive; the rest of the embeds is replaced.
    next = updateEmbeds(next, key, ({ pendingImages, pendingVideo, resolved }) => ({
      ...stored,
      pendingImages,
      pendingVideo,
      resolved,
    }));
  }
  // Covers an intent with text but no embeds, whose links haven't been read yet.
  return matchLinks(next);
};

/** The intent of a channel's compose button: nothing but the channel. */
export const hasOnlyChannel = ({
  channelKey,
  parentQuibHash,
  text,
  embeds,
  draftQuibs,
}: QuibComposerIntent) => !!channelKey && !parentQuibHash && !text && !embeds.length && !draftQuibs;

/** Whether somebody wrote what isn't in the draft that the thread came from, if it came from one. */
export const hasUnsavedText = (thread: Thread, source: QuibComposerIntent | undefined) =>
  hasContent(thread) && thread.quibs.some(({ text }, index) => text !== source?.draftQuibs?.[index]?.text);

/**
 * A composer opened for a channel or a reply continues only a thread that was meant for it. Any other composer leaves
 * an older reply to its place.
 */
const isForOtherPlace = (copy: LocalQuibstormDraft, intent: QuibComposerIntent | undefined) => {
  // A copy without a parent differs from the intent's too, so it is refused as well.
  if (intent?.parentQuibHash) return intent.parentQuibHash !== copy.parentQuibHash;
  // A reply is refused even if its channel matches, since a channel's composer starts a new
  // thread.
  if (intent?.channelKey) return !!copy.parentQuibHash || intent.channelKey !== copy.channelKey;
  return !!copy.parentQuibHash && !!copy.isOlder;
};

/** Restores all of an autosaved copy or nothing, and only into a blank composer that it fits. */
export const restoreAutosave = (
  thread: Thread,
  intent: QuibComposerIntent | undefined,
  copy: LocalQuibstormDraft,
): Thread => {
  const isUntouched = thread.quibs.length === 1 && !activeText(thread).trim();
  if (!isUntouched || intent?.draftQuibs || isForOtherPlace(copy, intent)) return thread;
  const { queuedQuibs, embedUrls: urls, channelKey, parentQuibHash, activeDraftId } = copy;
  // Only the intent's first embed counts, and it must be among the URLs of the copy's first quib.
  // Without embeds the check is skipped.
  const [quoted] = intent?.embeds ?? [];
  // An attached image comes before the quote in the list.
  if (quoted && !urls[queuedQuibs[0]?.localKey ?? 0]?.includes(quoted)) return thread;

  // The stored keys are kept, because the copy's URLs are listed under them.
  const restored = replaceQuibs(
    { ...blankThread, channelKey, parentQuibHash, activeDraftId },
    queuedQuibs,
    key => urls[key],
  );
  // A copy with neither text nor URLs isn't worth restoring, so the opened thread stays.
  return hasContent(restored) ? restored : thread;
};

/**
 * Stores storedUrls and not embedUrls, so that a video still uploading leaves a trace and the
 * restored thread can say it was lost. Selections aren't stored; a restore puts the caret at the
 * end of the last quib.
 */
export const toLocalDraft = (thread: Thread): LocalQuibstormDraft => ({
  queuedQuibs: thread.quibs,
  channelKey: thread.channelKey,
  embedUrls: Object.fromEntries(
    thread.quibs.map(({ localKey }) => [localKey, storedUrls(embedsOf(thread, localKey))]),
  ),
  parentQuibHash: thread.parentQuibHash,
  activeDraftId: thread.activeDraftId,
});

export const toQuibstorm = (thread: Thread): Quibstorm => ({
  quibs: thread.quibs.map(({ localKey, text }) => {
    // These are the URLs to send, and an empty list becomes undefined.
    const embeds = embedUrls(embedsOf(thread, localKey));
    return { text: text.trim(), embeds: embeds.length ? embeds : undefined };
  }),
  parent: thread.parentQuibHash ? { hash: thread.parentQuibHash } : undefined,
  channelKey: thread.channelKey,
});

/** The active quib as a composer action gets it. Its parent need not have loaded. */
export const composerActionDraft = (thread: Thread): ComposerActionDraft => ({
  text: activeText(thread).trim(),
  parent: thread.parentQuibHash ? { hash: thread.parentQuibHash } : undefined,
  embeds: embedUrls(embedsOf(thread, thread.activeKey)),
});
