import type { Context } from '../core/backend';
import { chance, seeded } from '../core/seeding';
import type { State } from '../core/state';
import { mediaUrl } from '../pictures/media';
import { firstZun, seededUsername, seedPeople } from './people';
import { allPeople, findByUsername, follow, newPerson, unfollow } from './state';

export const seededPerson = (state: State, username: string) =>
  seeded(findByUsername(state, username), username);

export const seedUsers = ({ state }: Context) => {
  const person = (username: string) => seededPerson(state, username);
  seedPeople.forEach((seed, index) => {
    const pfpUrl = mediaUrl(`person-${seed.username}.jpg`);
    allPeople(state).set(firstZun + index, newPerson(firstZun + index, { ...seed, pfpUrl }));
  });
  const people = [...allPeople(state).values()];
  for (const follower of people) {
    for (const followee of people) {
      const likelihood = Math.min(0.75, 0.25 + followee.extraFollowers / 12_000);
      if (chance(`${follower.username} follows ${followee.username}`) < likelihood)
        follow(follower, followee);
    }
  }

  const viewer = person(seededUsername);
  for (const author of people) if (author.extraFollowers > 0) follow(viewer, author);
  for (const stranger of ['corvin', 'quill', 'reynard', 'vera', 'yuma']) unfollow(viewer, person(stranger));
  person('vera').blocks.add(viewer.zun);
};
