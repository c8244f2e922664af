/**
 * Builds the flat list of interests offered to a new account. The helper turns a category's
 * compact tuples into full records, so the category's name and order are copied onto its topics
 * and no nested structure is kept.
 */
type Topic = { type: string; name: string; octiconName: string; category: { name: string; order: number } };

/**
 * The first entry of a tuple becomes the type: topics(4, 'For the fun of it', [['memes', 'Memes',
 * 'smiley']]) gives one topic of type memes whose category order is 4.
 */
const topics = (
  order: number,
  name: string,
  list: [type: string, name: string, octiconName: string][],
): Topic[] =>
  list.map(([type, topic, octiconName]) => ({ type, name: topic, octiconName, category: { name, order } }));

/** The interests a new account can pick. Picking one follows the channel whose key is its type. */
export const interestTopics: Topic[] = [
  ...topics(1, 'Out of doors', [
    ['walks', 'Walks', 'location'],
    ['running', 'Running', 'stopwatch'],
    ['birds', 'Birds', 'telescope'],
    ['bikes', 'Bikes', 'meter'],
    ['night-sky', 'Night sky', 'moon'],
    ['growers', 'Growing things', 'sun'],
  ]),
  ...topics(2, 'At home', [
    ['kitchen', 'Cooking', 'flame'],
    ['cats', 'Cats', 'heart'],
    ['books', 'Books', 'book'],
    ['puzzles', 'Puzzles', 'light-bulb'],
  ]),
  ...topics(3, 'Making', [
    ['build-logs', 'Building', 'tools'],
    ['noise', 'Music and noise', 'unmute'],
    ['photos', 'Photography', 'device-camera'],
    ['maps', 'Maps', 'globe'],
  ]),
  ...topics(4, 'For the fun of it', [['memes', 'Memes', 'smiley']]),
];
