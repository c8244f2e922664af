/*
 * Publishes a quib in a named person's voice and builds the message that reports which feeds have
 * something new. Both functions work on the state they are handed.
 */
import { randomBytes } from 'node:crypto';
import { found } from './handler';
import { addQuib } from './state/addQuib';
import { hasNewItems } from './state/feeds';
import { findByUsername, type Person, type State } from './state/state';

export type Said = { by: string; text: string; channel?: string };

/**
 * Author and channel are looked up before addQuib is called. The hash is 0x and 40 hex digits from
 * 20 random bytes.
 */
export const publish = (state: State, { by, text, channel }: Said) =>
  addQuib(state, {
    hash: `0x${randomBytes(20).toString('hex')}`,
    author: found(findByUsername(state, by), 'user'),
    text,
    timestamp: Date.now(),
    channel: channel ? found(state.channels.get(channel), 'channel') : undefined,
  });

/** Tells an open app which of its feeds have something new. */
export const unseenMessage = (state: State, viewer?: Person) => {
  // Without a viewer the list is empty, but the message keeps its shape. Its data is JSON in a
  // string, so the receiver parses it separately.
  const feeds = viewer ? ['home', 'following', ...viewer.favorites] : [];
  const channelFeedsUnseenStatus = feeds.map(channelKey => ({
    channelKey,
    hasNewItems: viewer ? hasNewItems(state, channelKey, viewer) : false,
  }));
  return { messageType: 'unseen', data: JSON.stringify({ channelFeedsUnseenStatus }) };
};
