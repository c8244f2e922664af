import { mediaUrl } from '../../pictures/media';
import type { Conversation } from '../conversation';

/** Mentions, links and symbols in text, other scripts, odd image shapes, and previews of well-known sites. */
export const forms: Conversation[] = [
  {
    by: 'inez',
    hoursAgo: 0.9,
    likes: 17,
    text: 'Thursday: @priyam counts heads, @okon brings the small loud speaker, the route is in /running. Questions to bridge@thursdays.example or https://thursdays.example/what-to-bring-when-it-rains?from=quib',
    replies: [
      ['okon', 3, '@inez it is a medium loud speaker'],
      ['priyam', 6, 'Last week I counted 23 heads and 24 people. Nobody has come forward.'],
    ],
  },
  {
    by: 'hoshi',
    hoursAgo: 1.6,
    likes: 24,
    text: '今夜は雲がひとつもない。木星のとなりに、小さな月が四つ。\n\n(No clouds tonight. Four little moons beside Jupiter.)',
  },
  {
    by: 'rasha',
    hoursAgo: 3.2,
    likes: 15,
    text: 'جدتي كانت تقول: الدراجة التي لا تُصلَح اليوم، تُحمَل غدًا.',
    replies: [
      ['thijs', 9, 'Please tell me this is about bicycles.', [['rasha', 2, 'It is about bicycles.']]],
    ],
  },
  {
    by: 'kaveh',
    hoursAgo: 4.4,
    channel: 'maps',
    likes: 22,
    pictures: ['horizon.jpg'],
    text: 'All of it in one line, left to right, the way the buzzard reads it.',
  },
  {
    by: 'esko',
    hoursAgo: 5.3,
    likes: 19,
    pictures: ['one-pine.jpg'],
    text: 'This one was here before the sauna. We ask it first.',
  },
  {
    by: 'nadia',
    hoursAgo: 6.2,
    channel: 'kitchen',
    likes: 26,
    pictures: ['tomatoes.jpg', 'oranges.jpg', 'soup.jpg'],
    text: 'Monday, Tuesday, and what became of them.',
  },
  { by: 'ebb', hoursAgo: 6.9, likes: 11, text: '🎩' },
  {
    by: 'marsh',
    hoursAgo: 7.6,
    likes: 30,
    text: 'He is right and I will not be telling him. https://x.com/bernardgrows/status/4120',
    embeds: {
      urls: [
        {
          openGraph: {
            url: 'https://x.com/bernardgrows/status/4120',
            domain: 'x.com',
            title: 'Bernard Xanthos (@bernardgrows) on X',
            description:
              'A tomato takes eighty days. I have met people who wait eighty days for a parcel and are angry the whole time. The tomato asks only that you look at it now and then.',
          },
        },
      ],
    },
  },
  {
    by: 'okon',
    hoursAgo: 8.8,
    channel: 'noise',
    likes: 9,
    text: 'Forty minutes of somebody repairing a filter and never once raising their voice. https://www.youtube.com/watch?v=slow-filter',
    embeds: {
      urls: [
        {
          openGraph: {
            url: 'https://www.youtube.com/watch?v=slow-filter',
            domain: 'www.youtube.com',
            title: 'Repairing a filter, slowly',
            image: mediaUrl('synth.jpg'),
            useLargeImage: true,
          },
        },
      ],
    },
  },
  {
    by: 'gus',
    hoursAgo: 9.3,
    likes: 13,
    text: 'The tree house money is up. $ACORN at two conkers. I hold 0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012, which is a label on a jam jar, and chain://eip155:8453/erc721:0x5eed/7',
  },
  { by: 'teodor', hoursAgo: 10.3, deleted: true, name: 'withdrawn', text: 'The answer is 1,900 metres.' },
  {
    by: 'priyam',
    hoursAgo: 10.1,
    likes: 20,
    quotes: ['withdrawn'],
    text: 'He has taken it down. It was right, that is the worst part. It was four hours early.',
  },
];
