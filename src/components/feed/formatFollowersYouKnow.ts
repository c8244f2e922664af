/** Describes which of the viewer's followees also follow a user. */
export const formatFollowersYouKnow = (
  users: readonly { username?: string }[] | undefined,
  totalCount: number | undefined,
) => {
  const [first, second] = users ?? [];
  if (!first || !totalCount) return undefined;
  if (totalCount === 1 && users?.length === 1) return `Followed by @${first.username}`;
  return totalCount === 2 && users?.length === 2 && second
    ? `Followed by @${first.username}, @${second.username}`
    : `Followed by @${first.username} and ${totalCount - 1} others`;
};
