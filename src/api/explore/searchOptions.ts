/** The page size of a search whose caller gives none. */
export const defaultLimit = 20;

/** Each typed text has an entry of its own, so unread ones are dropped early. */
export const searchOptions = { gcTime: 60_000 };
