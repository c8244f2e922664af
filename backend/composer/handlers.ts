/*
 * Publishes quibs, resolves their attachments for a preview and suggests channels to post in.
 * `createQuib` runs its checks before `addQuib` changes the state, and sends notifications after
 * it. `processQuibAttachments` resolves URLs through the same `attachmentsOf`, but adds no quib.
 */
import { randomBytes } from 'node:crypto';
import { channelRecord } from '../channels/records';
import { canQuibIn } from '../channels/roles';
import { allChannels, type Channel, channelOf } from '../channels/state';
import { tick } from '../core/clock';
import { type Handlers, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { notifyOfQuib } from '../notifications/notify';
import { quibRecord } from '../quibs/records';
import { addQuib, allQuibs, isLive, quibOf } from '../quibs/state';
import { attachmentsOf, isUnfinishedUpload, previewOf } from './attachments';

/**
 * `checkContent` enforces the long limit alone; both go out through the area's `appContext`.
 */
export const byteLimits = { regularQuibByteLimit: 320, longQuibByteLimit: 1_024 };
const maxEmbeds = 2;
const maxSuggestions = 8;

/**
 * The first failing check decides the reason. Text of nothing but spaces counts as empty, yet
 * passes when there is an embed.
 */
const checkContent = (state: State, text: string, embeds: string[] = []) => {
  if (!text.trim() && !embeds.length) throw new HttpError(400, 'empty_quib');
  // Counts UTF-8 bytes, not characters: an emoji of four bytes uses up four of the 1,024.
  if (Buffer.byteLength(text) > byteLimits.longQuibByteLimit) throw new HttpError(400, 'text_too_long');
  if (embeds.length > maxEmbeds) throw new HttpError(400, 'too_many_embeds');
  if (embeds.some(url => isUnfinishedUpload(state, url))) throw new HttpError(400, 'image_not_uploaded');
};

export const composerHandlers: Handlers = {
  createQuib: context => {
    const { input, viewer, state } = context;
    checkContent(state, input.text, input.embeds);
    const parent = input.parent && quibOf(state, input.parent.hash);
    if (parent?.replyDisabled) throw new HttpError(400, 'replies_disabled');
    // A reply takes its parent's channel.
    const channel = input.channelKey && !parent ? channelOf(state, input.channelKey) : undefined;
    if (channel && !canQuibIn(channel, viewer.zun)) throw new HttpError(403, 'cannot_quib_in_channel');

    // Resolved before the quib is added, so its own links can't be found as known embeds.
    const { embeds, quotes } = attachmentsOf(state, input.embeds);
    const quib = addQuib(state, {
      hash: `0x${randomBytes(20).toString('hex')}`,
      author: viewer,
      text: input.text,
      timestamp: tick(state),
      parent,
      channel,
      embeds,
      quotes: [...quotes.values()],
    });
    notifyOfQuib(context, quib);
    // The real service resolves embeds after it has responded.
    return { result: { quib: { ...quibRecord(state, quib, viewer), embeds: undefined } } };
  },

  processQuibAttachments: ({ input, viewer, state }) => {
    const { embeds, quotes } = attachmentsOf(state, input.embeds);
    // A quoted link appears twice in the answer, as a quib and as an ordinary preview, and
    // previews of quotes come before the other links.
    const urls = [...[...quotes.keys()].map(url => previewOf(state, url)), ...embeds.urls];
    const quibs = [...quotes.values()].map(quib => quibRecord(state, quib, viewer));
    return { result: { embeds: { ...embeds, urls, quibs } } };
  },

  /** Followed channels, those that the viewer posts in most first. */
  getComposerChannelSuggestions: ({ viewer, state }) => {
    // Authors and channels are compared as objects, so this relies on quibs holding the same
    // instances as the state. Quibs that are no longer live don't count.
    const own = [...allQuibs(state).values()].filter(quib => quib.author === viewer && isLive(quib));
    const postsIn = (channel: Channel) => own.filter(quib => quib.channel === channel).length;
    // The sort is stable, so channels with equal counts keep their order: counts of 0, 3 and 3 put
    // the last two first, in the order they had. Cutting to eight before the sort could drop the
    // channels used most.
    const channels = [...allChannels(state).values()]
      .filter(channel => channel.followers.has(viewer.zun) && canQuibIn(channel, viewer.zun))
      .sort((a, b) => postsIn(b) - postsIn(a))
      .slice(0, maxSuggestions);
    return { result: { channels: channels.map(channel => channelRecord(state, channel, viewer)) } };
  },
};
