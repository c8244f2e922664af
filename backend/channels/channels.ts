type SeedChannel = {
  key: string;
  name: string;
  description: string;
  lead: string;
  moderator?: string;
  extraFollowers: number;
  /** Only members may post. */
  membersOnly?: boolean;
  /** The share of the seeded people who are members. */
  memberShare?: number;
  /** Media files; the picture defaults to one named after the key. */
  picture?: string;
  cover?: string;
  inviteCode?: string;
  feeds?: { type: string; name: string }[];
  headerAction?: { title: string; target: string };
};

export const channelSeeds: SeedChannel[] = [
  {
    key: 'walks',
    name: 'Walks',
    description:
      'Where you went, what you saw, whether your feet are dry. Photos by @sunniva more often than not.',
    lead: 'sunniva',
    moderator: 'juniper',
    extraFollowers: 18400,
    cover: 'hills-green.jpg',
  },
  {
    key: 'kitchen',
    name: 'Kitchen',
    description: 'Dinner, in progress. Recipes welcome, perfection optional.',
    lead: 'pilar',
    moderator: 'ilse',
    extraFollowers: 22750,
  },
  {
    key: 'build-logs',
    name: 'Build logs',
    description: 'Things half made. Post the mistake, not only the result.',
    lead: 'bram',
    moderator: 'okon',
    extraFollowers: 9310,
    headerAction: { title: 'How to start a log', target: 'https://workbench.example/first-log' },
  },
  {
    key: 'running',
    name: 'Running',
    description: 'Slow counts. Thursday group meets at the bridge, 6:45.',
    lead: 'inez',
    extraFollowers: 7020,
  },
  {
    key: 'books',
    name: 'Books',
    description: 'One book a month, chosen by vote, argued about by everyone.',
    lead: 'zella',
    extraFollowers: 11200,
  },
  {
    key: 'birds',
    name: 'Birds',
    description: 'Sightings, songs, blurry brown things to identify.',
    lead: 'odell',
    extraFollowers: 5480,
  },
  {
    key: 'growers',
    name: 'Growers',
    description: 'Balconies, allotments, one brave avocado stone.',
    headerAction: { title: 'Borrow seeds', target: 'https://seedlibrary.example/borrow' },
    lead: 'juniper',
    moderator: 'fenna',
    membersOnly: true,
    memberShare: 0.75,
    inviteCode: 'g4rd',
    extraFollowers: 8130,
  },
  {
    key: 'maps',
    name: 'Maps',
    description: 'Drawn, printed, folded wrongly.',
    lead: 'kaveh',
    extraFollowers: 6240,
  },
  {
    key: 'night-sky',
    name: 'Night sky',
    description: 'Look up. Wrap up. Tell us what you saw.',
    lead: 'hoshi',
    moderator: 'sunniva',
    extraFollowers: 9900,
  },
  {
    key: 'noise',
    name: 'Noise',
    description: 'Synths, tape, field recordings, the fridge in B flat.',
    lead: 'okon',
    extraFollowers: 4310,
    membersOnly: true,
  },
  {
    key: 'bikes',
    name: 'Bikes',
    description: 'Fixing, riding, the squeak nobody can find.',
    lead: 'rasha',
    extraFollowers: 5075,
  },
  {
    key: 'puzzles',
    name: 'Puzzles',
    description: 'A new one each morning. Please hide your answers until noon.',
    lead: 'teodor',
    moderator: 'priyam',
    extraFollowers: 7600,
    headerAction: { title: 'Today’s clues', target: 'https://crossings.example' },
  },
  {
    key: 'cats',
    name: 'Cats',
    description: 'Self-explanatory.',
    lead: 'nim',
    extraFollowers: 31200,
    cover: 'window-plants.jpg',
  },
  {
    key: 'memes',
    name: 'Memes',
    description: 'Low effort, high standards.',
    lead: 'marsh',
    extraFollowers: 44800,
  },
  {
    key: 'photos',
    name: 'Photos',
    description: 'One picture, one sentence.',
    lead: 'sunniva',
    extraFollowers: 16900,
  },
  {
    key: 'brimlark',
    name: 'Brimlark',
    description: 'What is new in the app, what is broken, what is next.',
    lead: 'brimlark',
    extraFollowers: 52000,
    membersOnly: true,
    memberShare: 0,
  },
  {
    key: 'digest',
    name: 'Digest',
    description: 'The best of the week, picked by hand on Sundays.',
    lead: 'wend',
    extraFollowers: 2890,
    picture: 'tiles.jpg',
    inviteCode: 'd1ge',
    feeds: [{ type: 'curated', name: 'Picks' }],
  },
  {
    key: 'back-room',
    name: 'Back room',
    description: 'Shop talk, after hours.',
    lead: 'vera',
    extraFollowers: 140,
    picture: 'city-evening.jpg',
    membersOnly: true,
    inviteCode: 's3cr',
  },
  {
    key: 'bread',
    name: 'Bread',
    description: 'Starters, crumb shots and honest bricks.',
    lead: 'ilse',
    extraFollowers: 1960,
    picture: 'bread.jpg',
  },
  {
    key: 'coffee',
    name: 'Coffee',
    description: 'Grind finer.',
    lead: 'tam',
    extraFollowers: 3420,
    picture: 'coffee.jpg',
  },
  {
    key: 'film',
    name: 'Film',
    description: 'Thirty-six tries a roll.',
    lead: 'esko',
    extraFollowers: 1275,
    picture: 'film-frame.jpg',
  },
  {
    key: 'sea-swims',
    name: 'Sea swims',
    description: 'Tide times and how cold it really was.',
    lead: 'tove',
    extraFollowers: 860,
    picture: 'sea-grey.jpg',
  },
  {
    key: 'keyboards',
    name: 'Keyboards',
    description: 'Just one more, then the collection is finished.',
    lead: 'hal',
    extraFollowers: 2140,
    picture: 'keyboard.jpg',
  },
  {
    key: 'woodwork',
    name: 'Woodwork',
    description: 'Measure twice, post once.',
    lead: 'bram',
    extraFollowers: 1530,
    picture: 'stool.jpg',
  },
];
