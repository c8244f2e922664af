import { keccak256, toHex } from 'viem';
import type { State } from '../core/state';
import { linkXAccount } from './connectedAccounts';
import { seededUsername } from './people';
import { seededPerson } from './seed';
import { verificationsOf } from './state';
import { namesOf } from './usernames';

export const seedAccountDetails = (state: State) => {
  for (const username of ['tove', 'marsh', 'okon']) linkXAccount(state, seededPerson(state, username));
  for (const username of [seededUsername, 'marsh', 'pilar', 'okon']) {
    const address = keccak256(toHex(`${username}'s wallet`)).slice(0, 42);
    verificationsOf(state, seededPerson(state, username)).push({ address, protocol: 'ethereum' });
  }
  const viewer = seededPerson(state, seededUsername);
  verificationsOf(state, viewer).push({
    address: '7Np41oeYqPefeNQEHSv1UDhYrehxin3NStELsSKCT4K3',
    protocol: 'solana',
  });
  namesOf(state, viewer).spare.add('papermaps.eth');
};
