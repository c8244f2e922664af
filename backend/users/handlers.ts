/*
 * Answers a request for the people matched to the viewer's contacts, one page at a time.
 */
import type { Handlers } from '../core/handler';
import { pageOfUsers } from './records';
import { matchedContactsOf } from './state';

export const userHandlers: Handlers = {
  getContactsUsers: ({ input, viewer, state }) =>
    pageOfUsers(state, matchedContactsOf(state, viewer), viewer, input),
};
