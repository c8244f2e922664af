import { found, type Handlers } from '../core/handler';
import { pageOfUsers, userRecord } from './records';
import { findByUsername, matchedContactsOf, personOf } from './state';

export const userHandlers: Handlers = {
  getUser: ({ input, viewer, state }) => ({
    result: { user: userRecord(state, personOf(state, input.zun), viewer) },
  }),
  getUserByZUN: ({ input, viewer, state }) => ({
    result: { user: userRecord(state, personOf(state, input.zun), viewer) },
  }),
  getUserByUsername: ({ input, viewer, state }) => ({
    result: { user: userRecord(state, found(findByUsername(state, input.username), 'user'), viewer) },
  }),

  getContactsUsers: ({ input, viewer, state }) =>
    pageOfUsers(state, matchedContactsOf(state, viewer), viewer, input),
};
