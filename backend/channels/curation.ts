import { done, found, type Handlers, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { notifyOfPin } from '../notifications/notify';
import { allQuibs, quibOf } from '../quibs/state';
import type { Person } from '../users/state';
import { requireManager } from './roles';

/** The quib, if the viewer owns or moderates its channel. */
const moderatedQuib = (state: State, hash: string, viewer: Person) => {
  const quib = quibOf(state, hash);
  requireManager(found(quib.channel, 'channel'), viewer);
  return quib;
};

export const curationHandlers: Handlers = {
  /** A channel has one pinned quib at a time. */
  boostQuib: context => {
    const { input, viewer, state } = context;
    const quib = moderatedQuib(state, input.quibHash, viewer);
    if (quib.parent) throw new HttpError(400, 'cannot_pin_reply');
    for (const other of allQuibs(state).values())
      if (other.channel === quib.channel) other.pinned = other === quib;
    if (input.notifyChannelMembers && quib.channel) notifyOfPin(context, viewer, quib, quib.channel);
    return done;
  },
  removeQuibBoost: ({ input, viewer, state }) => {
    moderatedQuib(state, input.quibHash, viewer).pinned = false;
    return done;
  },
  downvoteQuib: ({ input, viewer, state }) => {
    moderatedQuib(state, input.quibHash, viewer).disallowed = input.downvote;
    return done;
  },
};
