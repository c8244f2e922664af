import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserRecord } from '@/api/records/UserRecord';

export type SuggestionEntry =
  | { type: 'user-header' | 'channel-header' }
  | { type: 'user'; user: UserRecord }
  | { type: 'channel'; channel: ChannelRecord }
  | { type: 'load-more-users'; next: UserRecord[] }
  | { type: 'load-more-channels'; next: ChannelRecord[] };

export const suggestionEntries = (
  users: readonly UserRecord[],
  usersShown: number,
  channels: readonly ChannelRecord[],
  channelsShown: number,
) => {
  const entries: SuggestionEntry[] = [];
  if (users.length) entries.push({ type: 'user-header' });
  for (const user of users.slice(0, usersShown)) entries.push({ type: 'user', user });
  if (users.length > usersShown)
    entries.push({ type: 'load-more-users', next: users.slice(usersShown, usersShown + 2) });
  if (channels.length) entries.push({ type: 'channel-header' });
  for (const channel of channels.slice(0, channelsShown)) entries.push({ type: 'channel', channel });
  if (channels.length > channelsShown)
    entries.push({ type: 'load-more-channels', next: channels.slice(channelsShown, channelsShown + 2) });
  return entries;
};

export const suggestionKey = (entry: SuggestionEntry) => {
  if (entry.type === 'user') return `user-${entry.user.zun}`;
  return entry.type === 'channel' ? `channel-${entry.channel.key}` : `${entry.type}-button`;
};
