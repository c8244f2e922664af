type Named = { zun: number; username?: string };

/** How sentences name a user. */
export const resolveUsername = ({ username, zun }: Named) => (username ? `@${username}` : `!${zun}`);

/** How lists and name lines name a user. */
export const resolveUsernameShort = ({ username, zun }: Named) => username || `!${zun}`;
