/*
 * Defines the rows of a sectioned user list and builds them from a flat list of users, keeping
 * their order within a section.
 */
import type { ChannelUser } from '@/api/records/ChannelUser';

export type SectionHeader = { type: 'header'; title: string; description: string };
export type UserListRow = SectionHeader | ChannelUser;

/**
 * Tests for the key `title`, not the value of `type`, so a user record must not have a `title`.
 */
export const isHeaderRow = (row: UserListRow): row is SectionHeader => 'title' in row;

const moderatorsHeader: SectionHeader = {
  type: 'header',
  title: 'Moderators',
  description: 'Add up to 10 mods to help manage your channel.',
};

const membersHeader: SectionHeader = {
  type: 'header',
  title: 'Members',
  description: 'These users can quib & reply in the channel.',
};

const moderates = ({ relation }: ChannelUser) =>
  relation === 'owner' || relation === 'moderator' || relation === 'pending-moderator';

/** Moderators, then members, each under a header. */
export const groupByRole = (users: ChannelUser[]): UserListRow[] => {
  // Without members their header is left out, while the moderators' header is there even with no
  // users.
  const members = users.filter(user => !moderates(user));
  return [
    moderatorsHeader,
    ...users.filter(moderates),
    ...(members.length ? [membersHeader, ...members] : []),
  ];
};
