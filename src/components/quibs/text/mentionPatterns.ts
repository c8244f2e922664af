const userName = '[a-z0-9][a-z0-9-]{0,15}(?:\\.eth)?';
const channelKey = '[a-z0-9][a-z0-9-]{0,15}';
const notLonger = '(?![a-z0-9_-])';

/** What may follow "@", "/" and "$" in a finished text; longer words don't match at all. */
export const mentionRegexForLinkify = new RegExp(`^${userName}${notLonger}`, 'i');
export const channelMentionRegexForLinkify = new RegExp(`^${channelKey}(?![a-z0-9_/-])`, 'i');
/** Tickers begin with a letter, so that prices stay text. */
export const cashtagMentionRegexForLinkify = /^[a-z][a-z0-9]{0,19}(?![a-z0-9_])/i;

/** The same patterns for partially typed mentions, including the trigger character. */
export const mentionRegexForAutocomplete = /^@[a-z0-9][a-z0-9-]{0,15}(?:\.(?:e|et|eth)?)?$/i;
export const channelMentionRegexForAutocomplete = /^\/[a-z0-9][a-z0-9-]{0,15}$/i;
/** Tested against the character before the trigger. */
export const preMentionAutocompleteRegEx = /[\s([{"'“‘«,;:!?.…—-]/;
