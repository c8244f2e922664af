import type { Context } from '../core/backend';
import { chance } from '../core/seeding';
import { mediaUrl } from '../pictures/media';
import { seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { allPeople } from '../users/state';
import { channelSeeds } from './channels';
import { allChannels, favoritesOf } from './state';

export const seedChannels = ({ state }: Context) => {
  const person = (username: string) => seededPerson(state, username);
  for (const { lead, moderator, ...seed } of channelSeeds) {
    const sample = (share: number, what: string) =>
      new Set(
        [...allPeople(state).values()]
          .filter(({ username }) => chance(`${username} ${what} ${seed.key}`) < share)
          .map(({ zun }) => zun),
      );
    const leadZun = person(lead).zun;
    const moderatorZun = moderator ? person(moderator).zun : undefined;
    allChannels(state).set(seed.key, {
      ...seed,
      imageUrl: mediaUrl(`channel-${seed.key}.jpg`),
      leadZun,
      moderatorZun,
      membersOnly: seed.membersOnly ?? false,
      followers: sample(0.45, 'follows'),
      members: sample(seed.membersOnly ? 0 : 0.2, 'belongs to').add(leadZun),
      notifies: new Set(),
    });
  }

  const viewer = person(seededUsername);
  for (const key of ['walks', 'kitchen', 'running', 'photos', 'brimlark']) {
    allChannels(state).get(key)?.followers.add(viewer.zun);
  }
  favoritesOf(state, viewer).keys = ['walks', 'kitchen'];
};
