import type { Context } from '../core/backend';
import { mediaUrl } from '../pictures/media';
import { firstZun, seededUsername } from './people';
import { seededPerson } from './seed';
import { allPeople, follow, newPerson, type Person } from './state';

/** People whose profiles differ from the usual: muted, blocked, nerfed, without a picture, without a name. */
export const seedUnusualPeople = ({ state }: Context) => {
  const add = (details: Partial<Person>, picture?: string) => {
    const person = newPerson(firstZun + allPeople(state).size, {
      ...details,
      pfpUrl: picture && mediaUrl(picture),
    });
    allPeople(state).set(person.zun, person);
    return person;
  };
  const viewer = seededPerson(state, seededUsername);

  const hawker = add(
    { username: 'hawker', displayName: 'Hawker', bio: 'Ask me about my newsletter.' },
    'keyboard.jpg',
  );
  viewer.mutes.add(hawker.zun);
  const grouse = add({ username: 'grouse', displayName: 'Grouse', bio: 'Well, actually.' }, 'sea-grey.jpg');
  viewer.blocks.add(grouse.zun);
  add(
    { username: 'freecoins', displayName: 'Free Coins', bio: 'Claim yours today!', isNerfed: true },
    'oranges.jpg',
  );
  const pell = add({ username: 'pell', displayName: 'Pell' });
  const nameless = add({ displayName: 'Just arrived', bio: 'Still choosing a name.' }, 'one-pine.jpg');
  for (const newcomer of [pell, nameless]) follow(newcomer, seededPerson(state, 'wend'));
};
