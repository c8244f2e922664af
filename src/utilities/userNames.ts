type Named = { zun: number; username?: string };

/** A user's name for use in sentences. */
export const resolveUsername = ({ username, zun }: Named) => (username ? `@${username}` : `!${zun}`);

/** A user's name for lists and author lines. */
export const resolveUsernameShort = ({ username, zun }: Named) => username || `!${zun}`;
