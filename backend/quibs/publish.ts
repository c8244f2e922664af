import { randomBytes } from 'node:crypto';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { Backend } from '../core/backend';
import { found } from '../core/handler';
import { unseenFeeds } from '../feed/feeds';
import { findByUsername, type Person, type State } from '../state/state';
import { addQuib } from './state';

export type Said = {
  by: string;
  text: string;
  channel?: string;
  embeds?: Partial<QuibEmbeds>;
  /** How the quib begins that this one answers. */
  answers?: string;
};

const quibThatBegins = (state: State, beginning: string) =>
  found(
    [...state.quibs.values()].findLast(quib => quib.text.startsWith(beginning)),
    'quib',
  );

const publish = (state: State, { by, text, channel, embeds, answers }: Said) =>
  addQuib(state, {
    parent: answers === undefined ? undefined : quibThatBegins(state, answers),
    hash: `0x${randomBytes(20).toString('hex')}`,
    author: found(findByUsername(state, by), 'user'),
    text,
    embeds,
    timestamp: Date.now(),
    channel: channel ? found(state.channels.get(channel), 'channel') : undefined,
  });

/** Tells an open app which of its feeds have something new. */
const unseenMessage = (state: State, viewer?: Person) => {
  const channelFeedsUnseenStatus = viewer ? unseenFeeds(state, viewer) : [];
  return { messageType: 'unseen', data: JSON.stringify({ channelFeedsUnseenStatus }) };
};

/** Lets people of the network write something now. */
export const say = ({ state, stream }: Backend, said: Said[]) => {
  for (const quib of said) publish(state, quib);
  stream.send(viewer => unseenMessage(state, viewer));
};
