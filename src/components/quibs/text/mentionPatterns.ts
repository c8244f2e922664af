const userName = '[a-z0-9][a-z0-9-]{0,15}(?:\\.eth)?';
const channelKey = '[a-z0-9][a-z0-9-]{0,15}';
const notLonger = '(?![a-z0-9_-])';

/** What may follow "@", "/" and "$" in a finished text; longer words are no names at all. */
export const mentionRegexForLinkify = new RegExp(`^${userName}${notLonger}`, 'i');
export const channelMentionRegexForLinkify = new RegExp(`^${channelKey}(?![a-z0-9_/-])`, 'i');
/** Tickers begin with a letter, so that prices stay text. */
export const cashtagMentionRegexForLinkify = /^[a-z][a-z0-9]{0,19}(?![a-z0-9_])/i;

/** The same while it is being typed, with its sign. */
export const mentionRegexForAutocomplete = /^@[a-z0-9][a-z0-9-]{0,15}(?:\.(?:e|et|eth)?)?$/i;
export const channelMentionRegexForAutocomplete = /^\/[a-z0-9][a-z0-9-]{0,15}$/i;
/** Tested on the one character before the sign. */
export const preMentionAutocompleteRegEx = /[\s([{"'“‘«,;:!?.…—-]/;
