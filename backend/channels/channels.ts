type SeedChannel = {
  key: string;
  name: string;
  description: string;
  lead: string;
  moderator?: string;
  extraFollowers: number;
  /** Only members may post. */
  membersOnly?: boolean;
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
    lead: 'fenna',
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
  },
  { key: 'cats', name: 'Cats', description: 'Self-explanatory.', lead: 'nim', extraFollowers: 31200 },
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
  },
];
