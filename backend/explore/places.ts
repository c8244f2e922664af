/*
 * Gives people locations from a fixed list, and lets the viewer search that list, pick a place and
 * see who lives there. Everything is matched by placeId, which comes from a place's position in
 * the list, so reordering the list changes the ids.
 */
import type { UserLocation } from '@/api/records/UserRecord';
import type { Context } from '../core/backend';
import { found, type Handlers } from '../core/handler';
import { pageOfUsers, userRecord } from '../users/records';
import { allPeople } from '../users/state';

const places: UserLocation[] = [
  'Lisbon, Portugal',
  'Bergen, Norway',
  'Austin, TX, USA',
  'Lagos, Nigeria',
  'Kyoto, Japan',
  'Berlin, Germany',
  'Buenos Aires, Argentina',
  'London, UK',
  'Los Angeles, CA, USA',
  'Melbourne, Australia',
  'Mumbai, India',
  'New York, NY, USA',
  'Paris, France',
  'Portland, OR, USA',
  'San Francisco, CA, USA',
  'Toronto, Canada',
].map((description, index) => ({ placeId: `place-${index + 1}`, description }));

/** Gives two people in three a location, from a few places so that they have neighbours. */
export const seedPlaces = ({ state }: Context) => {
  [...allPeople(state).values()].forEach((person, index) => {
    // Of each three people the third gets nothing, and a location already set is kept. Persons 0
    // and 1 get the first two places, and person 6 gets the second again, as 6 % 5 is 1.
    if (index % 3 !== 2) person.location ??= places[index % 5];
  });
};

export const placeHandlers: Handlers = {
  findLocation: ({ input }) => {
    const text = input.q.trim().toLowerCase();
    // Every string contains the empty string, so without this check a blank search would predict
    // the first five places.
    const matches = text ? places.filter(({ description }) => description.toLowerCase().includes(text)) : [];
    return { result: { predictions: matches.slice(0, 5) } };
  },
  updateUserLocation: ({ input: { location }, viewer, state }) => {
    const place = places.find(({ placeId }) => placeId === location.placeId);
    // Replaces the whole object instead of editing it, because seeded neighbours share one place
    // object and would all move together.
    viewer.location = location.placeId ? found(place, 'place') : { placeId: '', description: '' };
    return { result: { user: userRecord(state, viewer, viewer) } };
  },
  getUsersByLocation: ({ input, viewer, state }) => {
    const zuns = [...allPeople(state).values()]
      .filter(({ location }) => location?.placeId === input.placeId)
      .map(({ zun }) => zun);
    return pageOfUsers(state, zuns, viewer, input);
  },
};
