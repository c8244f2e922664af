import { validateMnemonic } from '@scure/bip39';
import { english } from 'viem/accounts';

const knownWords = new Set(english);

const hasLengthOfPhrase = ({ length }: readonly string[]) => length === 12 || length === 24;

/** Check before deriving a key: any text derives one, and anyone can derive the key of an empty string. */
export const isRecoveryPhrase = (phrase: string) => {
  const words = phrase.split(' ');
  return hasLengthOfPhrase(words) && words.every(word => knownWords.has(word));
};

/** Catches almost every phrase with one wrong word. */
export const hasValidChecksum = (phrase: string) => validateMnemonic(phrase, english);

type TypedPhrase = { phrase: string; isValid: boolean; message?: string };

/** Reads the words also from a numbered list, and validates them. Reports no error until there are enough. */
export const readTypedPhrase = (text: string): TypedPhrase => {
  const words = text.toLowerCase().match(/\p{L}[\p{L}\p{M}\d]*/gu) ?? [];
  const phrase = words.join(' ');
  if (!hasLengthOfPhrase(words)) return { phrase, isValid: false };
  const unknown = words.filter(word => !knownWords.has(word));
  if (!unknown.length) return { phrase, isValid: true };
  const subject = `The following word${unknown.length === 1 ? ' is' : 's are'}`;
  return { phrase, isValid: false, message: `${subject} not valid:\n${unknown.join(', ')}` };
};
