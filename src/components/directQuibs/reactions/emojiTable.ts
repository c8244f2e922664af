import groups from 'unicode-emoji-json/data-by-group.json';
import type { EmojiGroup } from './emojiRows';

/** Older phones draw newer emoji as empty boxes. */
const maxEmojiVersion = 14;

export const emojiGroups: EmojiGroup[] = groups.map(({ name, emojis }) => ({
  name,
  emojis: emojis.filter(({ emoji_version }) => Number(emoji_version) <= maxEmojiVersion),
}));
