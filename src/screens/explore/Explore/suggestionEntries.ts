import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserRecord } from '@/api/records/UserRecord';

export type SuggestionEntry =
  | { type: 'user-header' | 'channel-header' }
  | { type: 'user'; user: UserRecord }
  | { type: 'channel'; channel: ChannelRecord }
  | { type: 'load-more-users'; next: UserRecord[] }
  | { type: 'load-more-channels'; next: ChannelRecord[] };

type Suggestions<Item> = {
  loaded: readonly Item[];
  shown: number;
  /** Whether the next page has failed to load. A retry then takes the place of "Load more". */
  hasFailed: boolean;
};

const hasMore = ({ loaded, shown, hasFailed }: Suggestions<unknown>) => hasFailed || loaded.length > shown;
const nextOf = <Item>({ loaded, shown }: Suggestions<Item>) => loaded.slice(shown, shown + 2);

export const suggestionEntries = (users: Suggestions<UserRecord>, channels: Suggestions<ChannelRecord>) => {
  const entries: SuggestionEntry[] = [];
  if (users.loaded.length) entries.push({ type: 'user-header' });
  for (const user of users.loaded.slice(0, users.shown)) entries.push({ type: 'user', user });
  if (hasMore(users)) entries.push({ type: 'load-more-users', next: nextOf(users) });
  if (channels.loaded.length) entries.push({ type: 'channel-header' });
  for (const channel of channels.loaded.slice(0, channels.shown)) entries.push({ type: 'channel', channel });
  if (hasMore(channels)) entries.push({ type: 'load-more-channels', next: nextOf(channels) });
  return entries;
};

export const suggestionKey = (entry: SuggestionEntry) => {
  if (entry.type === 'user') return `user-${entry.user.zun}`;
  return entry.type === 'channel' ? `channel-${entry.channel.key}` : `${entry.type}-button`;
};
