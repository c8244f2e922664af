/**
 * Holds the people a local backend starts out with and derives their zuns from their place in the
 * list. Authors come first and readers after them, and both end up in `seedPeople`, which the zun
 * lookup searches by username. The order is therefore data: moving, inserting or removing an entry
 * renumbers everyone behind it. The admin's zun is worked out the same way when the module loads,
 * so it follows the list by itself.
 */
type SeedPerson = {
  /**
   * Must be unique and is compared exactly, so `ines` and `inez` are two people. Of two entries
   * with the same name, `seededZunOf` would find the first alone. The custody address of someone
   * who has not signed in is also derived through this name, so renaming a person changes more
   * than a label.
   */
  username: string;
  /**
   * Written out for authors because it need not be the capitalised username: `dot` stays in lower
   * case.
   */
  displayName: string;
  bio: string;
  /** Added to the follower count. */
  extraFollowers?: number;
  /**
   * Left out for most authors and for all readers, so code that reads it has to take undefined as
   * no.
   */
  earlyWalletAdopter?: boolean;
};

/** Belongs to the phrase in `seededPhrase.ts`. */
export const seededUsername = 'juniper';

/** The account that local builds treat as an admin. */
export const seededAdminUsername = 'brimlark';

/**
 * The position decides the zun, so a new author is not a local change. Put between juniper and
 * tove, it would move tove from 1043 to 1044 and everyone after her up by one. Even at the end of
 * this list it would shift all the readers. An entry at the end of `readers` leaves the existing
 * numbers as they are.
 */
const authors: SeedPerson[] = [
  {
    username: 'juniper',
    displayName: 'Juniper',
    bio: 'Paper maps, slow trains, a sourdough that is older than my phone. Mostly found in /walks and /kitchen.',
    extraFollowers: 212,
  },
  {
    username: 'tove',
    displayName: 'Tove',
    bio: 'Restoring a 1961 wooden ketch. She leaks less than last year.',
    extraFollowers: 1840,
  },
  { username: 'marsh', displayName: 'Marsh', bio: 'Opinions about queues.', extraFollowers: 9120 },
  {
    username: 'pilar',
    displayName: 'Pilar',
    bio: 'I cook for six even when we are two. Ask me about beans.',
    extraFollowers: 5300,
    earlyWalletAdopter: true,
  },
  {
    username: 'okon',
    displayName: 'Okon',
    bio: 'Boxes that go beep. I post the schematics too.',
    extraFollowers: 2760,
  },
  {
    username: 'inez',
    displayName: 'Inez',
    bio: 'Thursday 6:45, the bridge, whatever the weather. Everyone finishes. /running',
    extraFollowers: 940,
  },
  {
    username: 'bram',
    displayName: 'Bram',
    bio: 'Chairs, mostly. Sometimes a table forgives me.',
    extraFollowers: 3115,
  },
  {
    username: 'sunniva',
    displayName: 'Sunniva',
    bio: 'Light, weather, wet boots. Prints when I get round to it.',
    extraFollowers: 12400,
    earlyWalletAdopter: true,
  },
  {
    username: 'kaveh',
    displayName: 'Kaveh',
    bio: 'Maps of things nobody asked to have mapped.',
    extraFollowers: 4480,
  },
  {
    username: 'amaru',
    displayName: 'Amaru',
    bio: 'Up, carefully. Then down, more carefully.',
    extraFollowers: 1290,
  },
  {
    username: 'fenna',
    displayName: 'Fenna',
    bio: 'Allotment 14b. The slugs know my name.',
    extraFollowers: 2030,
  },
  {
    username: 'teodor',
    displayName: 'Teodor',
    bio: 'Taught mathematics for 38 years. A puzzle every day at seven, answers the next.',
    extraFollowers: 6650,
  },
  {
    username: 'hal',
    displayName: 'Hal',
    bio: 'Night nurse. If I like your quib at 04:10, it helped.',
    extraFollowers: 310,
  },
  {
    username: 'zella',
    displayName: 'Zella',
    bio: 'I run /books and I do read the ones I vote against.',
    extraFollowers: 1520,
  },
  {
    username: 'rasha',
    displayName: 'Rasha',
    bio: 'Bike kitchen on Mill Lane. Bring it in, we fix it together.',
    extraFollowers: 870,
  },
  { username: 'esko', displayName: 'Esko', bio: 'Sauna, lake, sauna, soup.', extraFollowers: 640 },
  {
    username: 'priyam',
    displayName: 'Priyam',
    bio: 'Compilers by day, crosswords by night, both with a pencil first.',
    extraFollowers: 2210,
  },
  {
    username: 'lucho',
    displayName: 'Lucho',
    bio: 'Left back of the worst team in the Sunday league. We are improving.',
    extraFollowers: 480,
  },
  {
    username: 'wend',
    displayName: 'Wend',
    bio: 'Forecasts for people who have washing on the line.',
    extraFollowers: 7900,
  },
  { username: 'corvin', displayName: 'Corvin', bio: 'Watches the credits.', extraFollowers: 3400 },
  {
    username: 'ilse',
    displayName: 'Ilse',
    bio: 'Baker. Up at 3, asleep by 9, warm in between.',
    extraFollowers: 1975,
  },
  {
    username: 'tam',
    displayName: 'Tam',
    bio: 'Second year, marine biology. Will identify your weird beach thing.',
    extraFollowers: 260,
  },
  {
    username: 'gus',
    displayName: 'Gus',
    bio: 'Radios older than me, which is getting harder to find.',
    extraFollowers: 1130,
  },
  { username: 'vera', displayName: 'Vera', bio: 'No.', extraFollowers: 88 },
  {
    username: 'yuma',
    displayName: 'Yuma',
    bio: 'I draw small animals doing office work.',
    extraFollowers: 15800,
    earlyWalletAdopter: true,
  },
  {
    username: 'quill',
    displayName: 'Quill',
    bio: 'Letters, mostly unsent. Some of them end up here.',
    extraFollowers: 2600,
  },
  {
    username: 'nim',
    displayName: 'Nim',
    bio: 'Cat. Staff: two. Performance review: pending.',
    extraFollowers: 8700,
  },
  {
    username: 'otto',
    displayName: 'Otto',
    bio: 'I have met every dog on this street and I will tell you about them.',
    extraFollowers: 5100,
  },
  {
    username: 'odell',
    displayName: 'Odell',
    bio: '214 species from one kitchen window. Patience and a decent chair.',
    extraFollowers: 1660,
  },
  {
    username: 'moss',
    displayName: 'Moss',
    bio: 'Everything interesting is under 3 cm tall.',
    extraFollowers: 990,
  },
  {
    username: 'basil',
    displayName: 'Basil',
    bio: 'Tea, ink, and the wrong pen for the paper.',
    extraFollowers: 720,
  },
  { username: 'dot', displayName: 'dot', bio: 'short ones', extraFollowers: 3900 },
  {
    username: 'brimlark',
    displayName: 'Brimlark',
    bio: 'News from the people who make the app. We read the replies.',
    extraFollowers: 41000,
  },
  {
    username: 'sprocket',
    displayName: 'Sprocket',
    bio: 'Little mini apps for long train rides.',
    extraFollowers: 1450,
  },
  {
    username: 'ebb',
    displayName: 'Ebb',
    bio: 'Tide times, twice a day, as the moon intended.',
    extraFollowers: 2320,
  },
  {
    username: 'reynard',
    displayName: 'Reynard',
    bio: 'City fox enthusiast. Not a fox. Probably.',
    extraFollowers: 560,
  },
];

/** People who like and follow, but rarely post. */
const readers: [username: string, bio: string][] = [
  ['ansel', 'Reading along.'],
  ['birgit', 'Choir on Tuesdays.'],
  ['coro', 'Ceramics and other ways to lose a weekend.'],
  ['davi', 'Here for the dogs.'],
  ['elif', 'Translator. Three languages, no small talk in any.'],
  ['farid', 'Plays the oud badly and often.'],
  ['greta', 'Ferry pilot.'],
  ['hoshi', 'Looks up.'],
  ['ines', 'Not the running one.'],
  ['jory', 'Learning to solder. Mostly burning things.'],
  ['kit', 'Substitute goalkeeper.'],
  ['lorna', 'Bees.'],
  ['mateus', 'Night buses.'],
  ['nadia', 'Soup is a personality.'],
  ['oskar', 'Owner of one good knife.'],
  ['petra', 'Signs, letters, shop fronts.'],
  ['quinn', 'Ask me about lichens. Please.'],
  ['rune', 'Ski wax, then summer.'],
  ['soledad', 'Library desk, second floor.'],
  ['thijs', 'Rides to work. Talks about it.'],
  ['ugo', 'Three chairs, no table.'],
  ['vilma', 'Grandmother of five, beats them all at cards.'],
  ['wyn', 'Walks with a notebook.'],
  ['yara', 'City planner, recovering.'],
];

/**
 * Readers are brought into the same shape as authors, with the display name made from the
 * username: `ansel` becomes `Ansel`. He comes right after the 36 authors, at index 36, and so has
 * the zun 1078. Readers get no `extraFollowers`, so whoever adds that number up has to cope with
 * undefined.
 */
export const seedPeople: SeedPerson[] = [
  ...authors,
  ...readers.map(([username, bio]) => ({
    username,
    displayName: username.charAt(0).toUpperCase() + username.slice(1),
    bio,
  })),
];

/**
 * The zun of the first entry, juniper. The 60 people take up 1042 to 1101 without a gap, so a
 * person added by other means needs a number outside that range.
 */
export const firstZun = 1042;

/**
 * Adds the index to the first zun: `pilar` is at index 3, which gives 1045. This matches the
 * stored people only as long as they are numbered in the order of `seedPeople`. The name has to be
 * in the list, because `findIndex` answers -1 for any other, which comes out as 1041 instead of an
 * error. It takes the seeded name, not one that a person has changed to since.
 */
export const seededZunOf = (name: string) =>
  firstZun + seedPeople.findIndex(({ username }) => username === name);

/**
 * Brimlark is at index 32, which gives 1074. Rights are checked against this number and not the
 * username, so they survive a change of name in the running backend. It is computed on load, so it
 * must stay below `seedPeople` and `firstZun`, which can't be read before they are set. If the
 * entry is renamed, `seededAdminUsername` has to change with it.
 */
export const seededAdminZun = seededZunOf(seededAdminUsername);

/** Has no wallet, and so no primary address, until he first opens the app. */
export const usernameWithoutWallet = 'gus';
