export type Emoji = { emoji: string; name: string };
export type EmojiGroup = { name: string; emojis: Emoji[] };

/** A group's heading, or one line of its emoji. */
export type EmojiRow = string | Emoji[];

export const emojisPerRow = 7;

export const withRecent = (groups: EmojiGroup[], recent: string[]): EmojiGroup[] => {
  const all = groups.flatMap(group => group.emojis);
  const emojis = recent.flatMap(text => all.find(({ emoji }) => emoji === text) ?? []);
  return [{ name: 'Recently used', emojis }, ...groups];
};

const inRows = (emojis: Emoji[]) =>
  Array.from({ length: Math.ceil(emojis.length / emojisPerRow) }, (_, row) =>
    emojis.slice(row * emojisPerRow, (row + 1) * emojisPerRow),
  );

/** Every group under its heading, or the emoji whose names contain all the words of a search. */
export const emojiRows = (groups: EmojiGroup[], search: string): EmojiRow[] => {
  const words = search.toLowerCase().split(/\s+/).filter(Boolean);
  if (!words.length)
    return groups.flatMap(({ name, emojis }) => (emojis.length ? [name, ...inRows(emojis)] : []));
  const matches = ({ emoji, name }: Emoji) =>
    words.every(word => word === emoji || name.toLowerCase().includes(word));
  return inRows([...new Set(groups.flatMap(group => group.emojis))].filter(matches));
};
