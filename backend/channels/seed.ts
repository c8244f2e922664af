/*
 * Fills a fresh state with channels and with the relations people have to them. Each seed becomes
 * a channel whose followers and members are drawn by share from all people, so the people must be
 * seeded first. After that, seedRelations overrides the draw for chosen people, which needs every
 * channel it names to exist.
 */
import type { Context } from '../core/backend';
import { chance, seeded } from '../core/seeding';
import { mediaUrl } from '../pictures/media';
import { seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { allPeople } from '../users/state';
import { channelSeeds } from './channels';
import { admit, dropRoles } from './roles';
import { addChannel, allChannels, favoritesOf } from './state';

const oneDay = 86_400_000;

const seedChannel = ({ state }: Context, seed: (typeof channelSeeds)[number]) => {
  const { lead, moderator, picture = `channel-${seed.key}.jpg`, cover, memberShare = 0.2, ...details } = seed;
  // Each person gets a draw keyed by username, relation and channel, so following and belonging
  // are drawn separately and a member need not be a follower.
  const sample = (share: number, what: string) =>
    new Set(
      [...allPeople(state).values()]
        .filter(({ username }) => chance(`${username} ${what} ${seed.key}`) < share)
        .map(({ zun }) => zun),
    );
  const leadZun = seededPerson(state, lead).zun;
  const moderators = moderator ? [seededPerson(state, moderator).zun] : [];
  addChannel(state, {
    ...details,
    imageUrl: mediaUrl(picture),
    headerImageUrl: cover && mediaUrl(cover),
    leadZun,
    moderators: new Set(moderators),
    followers: sample(0.45, 'follows').add(leadZun),
    members: new Set([leadZun, ...moderators, ...sample(memberShare, 'belongs to')]),
  });
};

/** Gives the seeded account every relation that a person can have to a channel. */
const seedRelations = ({ state, now }: Context & { now: number }) => {
  const channel = (key: string) => seeded(allChannels(state).get(key), key);
  const zunOf = (username: string) => seededPerson(state, username).zun;
  const viewer = seededPerson(state, seededUsername);
  const { zun } = viewer;

  const followed = ['walks', 'kitchen', 'running', 'photos', 'brimlark'];
  for (const key of [...followed, 'bread', 'coffee', 'film', 'sea-swims', 'keyboards', 'woodwork'])
    channel(key).followers.add(zun);
  favoritesOf(state, viewer).keys = ['walks', 'kitchen'];
  channel('kitchen').notifies.add(zun);

  // The random draw may have made the viewer a member of these. Roles go first, because dropRoles
  // also deletes invites and would wipe the ones set below.
  for (const key of ['kitchen', 'noise', 'digest', 'back-room']) dropRoles(channel(key), zun);
  for (const key of ['cats', 'noise', 'digest', 'back-room']) channel(key).followers.delete(zun);
  // Membership without following for cats: the follower entry was removed just above, and admit
  // would put it back.
  for (const key of ['cats', 'books']) channel(key).members.add(zun);
  const inviter = seededPerson(state, 'okon');
  channel('noise').invites.set(zun, { role: 'member', inviter, timestamp: now - oneDay });
  // Has no inviter, so accepting it notifies nobody. The viewer is already a member here and is
  // asked to moderate.
  channel('books').invites.set(zun, { role: 'moderator', timestamp: now - 2 * oneDay });
  channel('back-room').banned.add(zun);

  const growers = channel('growers');
  for (const username of ['pilar', 'tove']) admit(growers, zunOf(username));
  for (const username of ['sprocket', 'ebb', 'reynard', 'gus', 'otto']) dropRoles(growers, zunOf(username));
  // The same three lost their roles above, since a banned person should hold none.
  for (const username of ['sprocket', 'ebb', 'reynard']) growers.banned.add(zunOf(username));
  for (const username of ['gus', 'otto']) growers.followers.add(zunOf(username));
  // Leaves gus as a follower who was removed from the members, a state that
  // removeChannelUserFromRole can produce.
  growers.restricted.add(zunOf('gus'));
};

export const seedChannels = (context: Context & { now: number }) => {
  const { state } = context;
  // All channels must be in place before seedRelations looks them up by key.
  for (const seed of channelSeeds) seedChannel(context, seed);
  const leadZun = seededPerson(state, 'quill').zun;
  // The empty list replaces the default Main feed, giving a channel with no feeds and no
  // followers.
  addChannel(state, { key: 'blank', name: 'blank', leadZun, feeds: [] });
  seedRelations(context);
};
