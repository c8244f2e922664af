import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import type { UserLocation, UserRecord } from '@/api/records/UserRecord';
import { del, get, type Page, patch, post, put } from './operation';

type StarterPackContent = { name: string; description: string; zuns: number[]; labels: string[] };

export const exploreOperations = {
  dismissSuggestedUsers: put<{ zuns: number[] }>('/v1/dismiss-suggested-users'),
  setSuggestedUsersAsSeen: put<{ zuns: number[] }>('/v1/suggested-users-seen'),
  findLocation: get<{ q: string }, { predictions: UserLocation[] }>('/v2/find-location'),
  getUsersByLocation: get<{ placeId: string } & Page, { users: UserRecord[] }>('/v2/location-users'),
  searchUsers: get<
    { q: string; excludeSelf?: boolean; prioritizeZuns?: string; includeDirectQuibAbility?: boolean } & Page,
    { users: UserRecord[] }
  >('/v2/search-users', { excludeSelf: 'boolean', includeDirectQuibAbility: 'boolean' }),
  followAllStarterPackUsers: put<{ id: string }>('/v2/follow-all-starter-pack-users'),
  searchChannels: get<
    { q: string; prioritizeFollowed?: boolean; forComposer?: boolean } & Page,
    { channels: ChannelRecord[] }
  >('/v2/search-channels', { prioritizeFollowed: 'boolean', forComposer: 'boolean' }),
  searchQuibs: get<{ q: string } & Page, { quibs: QuibRecord[] }>('/v2/search-quibs'),
  searchSummary: get<
    {
      q: string;
      maxChannels?: number;
      maxUsers?: number;
      addFollowersYouKnowContext?: boolean;
    },
    { channels: ChannelRecord[]; users: UserRecord[] }
  >('/v2/search-summary', {
    maxChannels: 'number',
    maxUsers: 'number',
    addFollowersYouKnowContext: 'boolean',
  }),
  searchUsersForStarterPacks: get<{ search: string } & Page, { users: UserRecord[] }>(
    '/v2/search-users-for-starter-packs',
  ),
  deleteStarterPack: del<{ id: string }>('/v2/starter-pack'),
  getStarterPack: get<{ id: string }, { starterPack: StarterPackRecord }>('/v2/starter-pack'),
  updateStarterPack: patch<{ id: string } & StarterPackContent>('/v2/starter-pack'),
  createStarterPack: post<StarterPackContent, { starterPack: StarterPackRecord }>('/v2/starter-pack'),
  getStarterPackUsers: get<{ id: string } & Page, { users: UserRecord[] }>('/v2/starter-pack-users'),
  getStarterPacks: get<{ zun: number } & Page, { starterPacks: StarterPackRecord[] }>('/v2/starter-packs', {
    zun: 'number',
  }),
  getSuggestedUsers: get<{ randomized?: boolean } & Page, { users: UserRecord[] }>('/v2/suggested-users', {
    randomized: 'boolean',
  }),
};
