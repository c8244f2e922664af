/*
 * Fills the state with keys for the seeded people, three open key requests and one relay channel.
 * Keys are hashes of fixed strings and times count back from `now`, so the same people get the
 * same keys at each start. `addKey` derives a key and its age from the length of the owner's list,
 * which makes the order of the calls matter.
 */
import { keccak256, toBytes } from 'viem';
import type { Context } from '../core/backend';
import { seededAdminUsername, seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { allPeople, type Person } from '../users/state';
import { allChannels } from './relay';
import { allKeyRequests, signersOf } from './state';

const day = 86_400_000;

/** Apps without an account. The empty name is a key that was added by hand. */
const otherApps = [
  'Morning Digest',
  'Quib Scheduler',
  '',
  'Thread Reader',
  'Photo Walks',
  'Seed Swap',
  'Weather Bot',
  'Book Club',
  'Tide Tables',
  'Poll Maker',
  'Trail Log',
  'Recipe Box',
  'Crossposter',
  'Archive Export',
];

const publicKeyOf = (seed: string) => keccak256(toBytes(seed));

export const seedConnectedApps = ({ state, now }: Context & { now: number }) => {
  const person = (username: string) => seededPerson(state, username);
  const [viewer, brimlark, sprocket, ebb] = [
    person(seededUsername),
    person(seededAdminUsername),
    person('sprocket'),
    person('ebb'),
  ];

  // An app with an account is passed as a person, one without as a name.
  const addKey = (owner: Person, app: Person | string, { isRemoved = false } = {}) => {
    const signers = signersOf(state, owner);
    // Each further key is 19 days older, 19 days for the first and 38 for the second, so pushing
    // to the end keeps the list newest first.
    const timestamp = now - (signers.length + 1) * 19 * day;
    // The position is part of the hashed string, which keeps the keys of one owner apart.
    signers.push({
      ...(typeof app === 'string' ? { name: app } : { name: app.displayName, app }),
      publicKey: publicKeyOf(`${owner.zun} ${signers.length}`),
      timestamp,
      deletedAt: isRemoved ? timestamp + 12 * day : undefined,
      isBrimlarkSigner: app === brimlark,
    });
  };
  for (const owner of allPeople(state).values()) {
    addKey(owner, brimlark);
    // A zun of 6 gets this second key and a zun of 7 doesn't; the viewer has it in either case.
    if (owner === viewer || owner.zun % 3 === 0) addKey(owner, sprocket);
  }
  // With two keys before it, this one dates from 3 × 19 = 57 days ago and was removed 12 days
  // later, 45 days ago.
  addKey(viewer, ebb, { isRemoved: true });
  for (const name of otherApps) addKey(viewer, name);

  // For trying the links that the README lists.
  for (const request of [
    { token: 'sponsored', app: sprocket, requestZun: sprocket.zun, isSponsored: true },
    { token: 'paid', app: ebb, requestZun: ebb.zun, isSponsored: false },
    { token: 'anonymous', requestZun: 0, isSponsored: false },
  ]) {
    const publicKey = publicKeyOf(request.token);
    // Without an owner, the requests are open to whichever account uses the link first.
    allKeyRequests(state).set(request.token, {
      ...request,
      publicKey,
      state: 'pending',
      isBrimlarkSigner: false,
    });
  }
  // A fixed token instead of a random one, so that a link to it can be written down beforehand.
  allChannels(state).set('tidepool', {
    signatureParams: {
      domain: 'tidepool.example',
      siweUri: 'https://tidepool.example/login',
      nonce: 'k3Jx9pQ2mA',
    },
  });
};
