/**
 * Matches the trimmed, lowercased value against one anchored pattern; undefined becomes the text
 * "undefined", which fails for lack of an @.
 */
const word = '[^<>()[\\]\\\\.,;:\\s@"]+';
const local = `(?:${word}(?:\\.${word})*|".+")`;
const domain = '(?:\\[\\d{1,3}(?:\\.\\d{1,3}){3}\\]|(?:[a-z\\d-]+\\.)+[a-z]{2,})';
const address = new RegExp(`^${local}@${domain}$`);

export const isEmailValid = (value: unknown) => address.test(String(value).trim().toLowerCase());
