import { found } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';

export type Channel = {
  key: string;
  name: string;
  description: string;
  imageUrl: string;
  leadZun: number;
  moderatorZun?: number;
  extraFollowers: number;
  membersOnly: boolean;
  headerAction?: { title: string; target: string };
  followers: Set<number>;
  members: Set<number>;
  notifies: Set<number>;
};

/** By key. */
export const allChannels = defineState(() => new Map<string, Channel>());

/** Channel keys, in the order the person chose. */
export const favoritesOf = definePersonState(() => ({ keys: [] as string[] }));

export const channelOf = (state: State, key: string) => found(allChannels(state).get(key), 'channel');

/** The existing channels that a text mentions. */
export const channelKeysIn = (state: State, text: string) =>
  [...text.matchAll(/(?<!\S)\/([a-z0-9-]{1,16})/g)]
    .map(([, key]) => key!)
    .filter(key => allChannels(state).has(key));
