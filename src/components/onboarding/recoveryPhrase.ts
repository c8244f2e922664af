import { validateMnemonic } from '@scure/bip39';
import { english } from 'viem/accounts';

const knownWords = new Set(english);

const splitAtSpaces = (phrase: string) => phrase.split(/ +/);

const hasLengthOfPhrase = ({ length }: readonly string[]) => length === 12 || length === 24;

/** Whether a text may be turned into a key. Any text would give one, and that of an empty text is anybody's. */
export const isRecoveryPhrase = (phrase: string) => {
  const words = splitAtSpaces(phrase);
  return hasLengthOfPhrase(words) && words.every(word => knownWords.has(word));
};

/** A phrase with one word mistaken for another hardly ever passes this. */
export const hasValidChecksum = (phrase: string) => validateMnemonic(phrase, english);

type TypedPhrase = { phrase: string; isValid: boolean; message?: string };

/** What a person has typed so far, as the phrase it stands for. Says nothing before it is long enough. */
export const readTypedPhrase = (text: string): TypedPhrase => {
  const words = splitAtSpaces(text.trim().toLowerCase());
  const phrase = words.join(' ');
  if (!hasLengthOfPhrase(words)) return { phrase, isValid: false };
  const unknown = words.filter(word => !knownWords.has(word));
  if (!unknown.length) return { phrase, isValid: true };
  const subject = `The following word${unknown.length === 1 ? ' is' : 's are'}`;
  return { phrase, isValid: false, message: `${subject} not valid:\n${unknown.join(', ')}` };
};
