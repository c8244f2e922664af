export const buildSearchUsersKey = () => ['searchUsers'];
