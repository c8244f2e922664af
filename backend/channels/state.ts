/*
 * Defines what a channel stores and keeps all channels in a map by key. addChannel registers new
 * ones and channelOf fetches them; both hand out the stored object itself, so other modules change
 * a channel by editing it directly.
 */
import { randomBytes } from 'node:crypto';
import type { ChannelInvite } from '@/api/records/ChannelDetails';
import { found } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';
import type { Person } from '../users/state';

export type Channel = {
  key: string;
  name: string;
  description: string;
  imageUrl?: string;
  headerImageUrl?: string;
  /**
   * The owner is recorded here and not in moderators, so a check for managers has to look at both.
   */
  leadZun: number;
  /**
   * Added to the size of followers wherever a count is shown.
   */
  extraFollowers: number;
  membersOnly: boolean;
  headerAction?: { title: string; target: string };
  followers: Set<number>;
  /** Includes the owner and the moderators. */
  members: Set<number>;
  /**
   * Everyone in here must be in members too; admit comes before adding someone.
   */
  moderators: Set<number>;
  banned: Set<number>;
  /** Those whom a moderator has removed. */
  restricted: Set<number>;
  /** Unanswered invites, by the invited person's zun. */
  invites: Map<number, { role: ChannelInvite['role']; inviter?: Person; timestamp: number }>;
  inviteCode: string;
  feeds: { type: string; name: string }[];
  notifies: Set<number>;
};

/** By key. */
export const allChannels = defineState(() => new Map<string, Channel>());

/**
 * Nine random bytes give exactly 12 base64url characters, with no padding and nothing that needs
 * escaping in a link.
 */
export const newInviteCode = () => randomBytes(9).toString('base64url');

/**
 * Details are spread last and win over the defaults. A caller that passes its own members must
 * therefore include the owner.
 */
export const addChannel = (
  state: State,
  details: Pick<Channel, 'key' | 'name' | 'leadZun'> & Partial<Channel>,
) => {
  const channel: Channel = {
    description: '',
    extraFollowers: 0,
    membersOnly: false,
    followers: new Set(),
    members: new Set([details.leadZun]),
    moderators: new Set(),
    banned: new Set(),
    restricted: new Set(),
    invites: new Map(),
    inviteCode: newInviteCode(),
    feeds: [{ type: 'default', name: 'Main' }],
    notifies: new Set(),
    ...details,
  };
  // An existing channel with the same key would be replaced, so callers check that the key is
  // free.
  allChannels(state).set(channel.key, channel);
  return channel;
};

/** Channel keys, in the order the person chose. */
export const favoritesOf = definePersonState(() => ({ keys: [] as string[] }));

export const channelOf = (state: State, key: string) => found(allChannels(state).get(key), 'channel');

/** The existing channels that a text mentions. */
export const channelKeysIn = (state: State, text: string) =>
  [...text.matchAll(/(?<!\S)\/([a-z0-9-]{1,16})/g)]
    .map(([, key]) => key!)
    .filter(key => allChannels(state).has(key));
