type SeedChannel = {
  key: string;
  name: string;
  description: string;
  lead: string;
  moderator?: string;
  followersElsewhere: number;
  /** Only members may post. */
  membersOnly?: boolean;
  headerAction?: { title: string; target: string };
};

export const seedChannels: SeedChannel[] = [
  {
    key: 'walks',
    name: 'Walks',
    description:
      'Where you went, what you saw, whether your feet are dry. Photos by @sunniva more often than not.',
    lead: 'sunniva',
    moderator: 'juniper',
    followersElsewhere: 18400,
  },
  {
    key: 'kitchen',
    name: 'Kitchen',
    description: 'Dinner, in progress. Recipes welcome, perfection optional.',
    lead: 'pilar',
    moderator: 'ilse',
    followersElsewhere: 22750,
  },
  {
    key: 'build-logs',
    name: 'Build logs',
    description: 'Things half made. Post the mistake, not only the result.',
    lead: 'bram',
    moderator: 'okon',
    followersElsewhere: 9310,
    headerAction: { title: 'How to start a log', target: 'https://workbench.example/first-log' },
  },
  {
    key: 'running',
    name: 'Running',
    description: 'Slow counts. Thursday group meets at the bridge, 6:45.',
    lead: 'inez',
    followersElsewhere: 7020,
  },
  {
    key: 'books',
    name: 'Books',
    description: 'One book a month, chosen by vote, argued about by everyone.',
    lead: 'zella',
    followersElsewhere: 11200,
  },
  {
    key: 'birds',
    name: 'Birds',
    description: 'Sightings, songs, blurry brown things to identify.',
    lead: 'odell',
    followersElsewhere: 5480,
  },
  {
    key: 'growers',
    name: 'Growers',
    description: 'Balconies, allotments, one brave avocado stone.',
    lead: 'fenna',
    followersElsewhere: 8130,
  },
  {
    key: 'maps',
    name: 'Maps',
    description: 'Drawn, printed, folded wrongly.',
    lead: 'kaveh',
    followersElsewhere: 6240,
  },
  {
    key: 'night-sky',
    name: 'Night sky',
    description: 'Look up. Wrap up. Tell us what you saw.',
    lead: 'hoshi',
    moderator: 'sunniva',
    followersElsewhere: 9900,
  },
  {
    key: 'noise',
    name: 'Noise',
    description: 'Synths, tape, field recordings, the fridge in B flat.',
    lead: 'okon',
    followersElsewhere: 4310,
  },
  {
    key: 'bikes',
    name: 'Bikes',
    description: 'Fixing, riding, the squeak nobody can find.',
    lead: 'rasha',
    followersElsewhere: 5075,
  },
  {
    key: 'puzzles',
    name: 'Puzzles',
    description: 'A new one each morning. Please hide your answers until noon.',
    lead: 'teodor',
    moderator: 'priyam',
    followersElsewhere: 7600,
  },
  { key: 'cats', name: 'Cats', description: 'Self-explanatory.', lead: 'nim', followersElsewhere: 31200 },
  {
    key: 'memes',
    name: 'Memes',
    description: 'Low effort, high standards.',
    lead: 'marsh',
    followersElsewhere: 44800,
  },
  {
    key: 'photos',
    name: 'Photos',
    description: 'One picture, one sentence.',
    lead: 'sunniva',
    followersElsewhere: 16900,
  },
  {
    key: 'brimlark',
    name: 'Brimlark',
    description: 'What is new in the app, what is broken, what is next.',
    lead: 'brimlark',
    followersElsewhere: 52000,
    membersOnly: true,
  },
];
