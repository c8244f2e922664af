/*
 * Suggests people to follow by filtering out those who don't qualify and ranking the rest by
 * shared connections.
 */
import type { Handlers } from '../core/handler';
import { pageOfUsers } from '../users/records';
import { allPeople, isInvisibleTo, type Person } from '../users/state';

export const suggestionHandlers: Handlers = {
  /** People the viewer doesn't follow, those with the most followers the viewer knows first. */
  getSuggestedUsers: ({ input, viewer, state }) => {
    // Counts a person's followers whom the viewer follows: with followers 3, 5 and 8 and a viewer
    // following 5 and 8, that is 2.
    const known = ({ followers }: Person) => [...followers].filter(zun => viewer.follows.has(zun)).length;
    const strangers = [...allPeople(state).values()].filter(
      person =>
        person !== viewer &&
        !person.isNerfed &&
        !viewer.follows.has(person.zun) &&
        !isInvisibleTo(viewer, person),
    );
    const zuns = strangers.sort((a, b) => known(b) - known(a)).map(({ zun }) => zun);
    return pageOfUsers(state, zuns, viewer, input);
  },
};
