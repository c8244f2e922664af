import { randomBytes } from 'node:crypto';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import { allChannels } from '../channels/state';
import type { Context } from '../core/backend';
import { tick } from '../core/clock';
import { found } from '../core/handler';
import type { State } from '../core/state';
import { notifyOfQuib } from '../notifications/notify';
import { pushUnseen } from '../notifications/unseen';
import { findByUsername } from '../users/state';
import { addQuib, allQuibs } from './state';

export type NewPost = {
  by: string;
  text: string;
  channel?: string;
  embeds?: Partial<QuibEmbeds>;
  /** The start of the text of the quib that this one replies to. */
  answers?: string;
};

const quibStartingWith = (state: State, prefix: string) =>
  found(
    [...allQuibs(state).values()].findLast(quib => quib.text.startsWith(prefix)),
    'quib',
  );

const addPost = (state: State, { by, text, channel, embeds, answers }: NewPost) =>
  addQuib(state, {
    parent: answers === undefined ? undefined : quibStartingWith(state, answers),
    hash: `0x${randomBytes(20).toString('hex')}`,
    author: found(findByUsername(state, by), 'user'),
    text,
    embeds,
    timestamp: tick(state),
    channel: channel ? found(allChannels(state).get(channel), 'channel') : undefined,
  });

/** Posts quibs now, and tells open apps which feeds have new items. */
export const publish = (context: Context, posts: NewPost[]) => {
  for (const post of posts) notifyOfQuib(context, addPost(context.state, post));
  for (const viewer of context.stream.viewers()) pushUnseen(context, viewer);
};
