/*
 * Keeps each person's muted keywords and tests quibs against them. Adding and removing both go
 * through `without`, which ignores case, so a keyword is listed once however it is spelled. Both
 * put a new array in place of the old one.
 */
import type { MutedKeywordRecord } from '@/api/operations/settings';
import type { Handlers } from '../core/handler';
import { done, found, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { definePersonState } from '../core/state';
import type { Quib } from '../quibs/state';
import type { Person } from '../users/state';

/** Newest first. */
const mutedWordsOf = definePersonState(() => ({ words: [] as MutedKeywordRecord[] }));

const without = (words: MutedKeywordRecord[], keyword: string) =>
  words.filter(other => other.keyword.toLowerCase() !== keyword.toLowerCase());

/**
 * Matches parts of words too, in any case: "cat" also mutes "Concatenate". The quib's text is
 * always searched, the channel name and frame addresses only if the keyword's properties ask for
 * it.
 */
export const hasMutedWord = (state: State, viewer: Person, { text, channel, embeds }: Quib) =>
  mutedWordsOf(state, viewer).words.some(({ keyword, properties }) => {
    // Ordinary links are dropped here, so a keyword in their address mutes nothing.
    const frames = properties.frames
      ? (embeds?.urls ?? []).map(link => link?.openGraph).filter(page => page?.frame || page?.frameEmbedNext)
      : [];
    const texts = [text, properties.channels ? channel?.name : '', ...frames.map(page => page?.url)];
    return texts.some(other => other?.toLowerCase().includes(keyword.toLowerCase()));
  });

export const mutedWordHandlers: Handlers = {
  getMutedKeywords: ({ viewer, state }) => {
    const { words } = mutedWordsOf(state, viewer);
    return { success: true, result: { mutedKeywords: words, keywords: words.map(({ keyword }) => keyword) } };
  },
  getMutedKeyword: ({ input, viewer, state }) => {
    const word = mutedWordsOf(state, viewer).words.find(({ keyword }) => keyword === input.keyword);
    return { result: { mutedKeyword: found(word, 'keyword') } };
  },
  addMuteKeyword: ({ input: { keyword, properties }, viewer, state }) => {
    // An empty keyword is contained in every text and would mute every quib. A length of 256 still
    // passes.
    if (!keyword.trim() || keyword.length > 256) throw new HttpError(400, 'invalid_keyword');
    const muted = mutedWordsOf(state, viewer);
    // Adding "Tea" when "tea" is listed replaces it, moves it to the front and takes the new
    // properties.
    muted.words = [{ keyword, properties }, ...without(muted.words, keyword)];
    return done;
  },
  removeMuteKeyword: ({ input, viewer, state }) => {
    const muted = mutedWordsOf(state, viewer);
    muted.words = without(muted.words, input.keyword);
    return done;
  },
};
