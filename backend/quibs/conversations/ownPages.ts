import { miniAppEmbedOf, previewWithCard } from '../../miniApps/embeds';
import { previewOfFrame } from '../../miniApps/olderFrames/frames';
import {
  frameBench,
  frostForecast,
  ridgePrint,
  seedLibrary,
  sundayPoll,
} from '../../miniApps/olderFrames/servers';
import { mediaUrl } from '../../pictures/media';
import { webOrigin } from '../../webOrigin';
import type { Conversation } from '../conversation';

/** Links to the network's own pages, to mini apps and to legacy frames. */
export const ownPages: Conversation[] = [
  {
    by: 'odell',
    hoursAgo: 14.2,
    channel: 'birds',
    likes: 10,
    text: `If you found a feather and want to know whose it was, ask in here. Somebody always knows. ${webOrigin}/~/channel/birds`,
    embeds: {
      urls: [
        {
          openGraph: {
            url: `${webOrigin}/~/channel/birds`,
            domain: new URL(webOrigin).host,
            title: 'Birds',
            description: 'Sightings, songs, blurry brown things to identify.',
            image: mediaUrl('channel-birds.jpg'),
            channel: {
              key: 'birds',
              type: 'channel',
              name: 'Birds',
              imageUrl: mediaUrl('channel-birds.jpg'),
              followerCount: 5480,
            },
          },
        },
      ],
    },
  },
  {
    by: 'brimlark',
    hoursAgo: 22.1,
    channel: 'brimlark',
    likes: 36,
    pinned: true,
    text: `You can now mute words as well as people. It is kinder to both. ${webOrigin}/~/settings/muted-keywords`,
    embeds: {
      urls: [
        {
          openGraph: {
            url: `${webOrigin}/~/settings/muted-keywords`,
            domain: new URL(webOrigin).host,
            title: 'Muted words',
            description: 'Choose what you would rather not read',
          },
        },
      ],
    },
    replies: [
      [
        'marsh',
        5,
        'Can I mute “circle back”?',
        [['brimlark', 9, 'Already muted for everyone in our office.']],
      ],
      [
        'elif',
        18,
        'Does it work across languages?',
        [['brimlark', 22, 'It matches what you type, letter for letter. Add each form you want gone.']],
      ],
      ['ansel', 40, 'Thank you. This makes the evenings quieter.'],
    ],
  },
  {
    by: 'amaru',
    hoursAgo: 35.1,
    channel: 'walks',
    likes: 13,
    text: `New here and like mud? Start with these people. ${webOrigin}/~/starter-packs/people-who-walk`,
    embeds: {
      urls: [
        {
          openGraph: {
            url: `${webOrigin}/~/starter-packs/people-who-walk`,
            domain: new URL(webOrigin).host,
            title: 'People who walk',
            description: '6 people worth lacing up for',
            image: mediaUrl('starter-pack.jpg'),
            useLargeImage: true,
          },
        },
      ],
    },
  },
  {
    by: 'sprocket',
    hoursAgo: 4.9,
    likes: 18,
    requibbedBy: ['priyam'],
    text: 'New one for the train: Tidepool. Tap a ripple before it reaches the edge. That’s it, that’s the game.',
    embeds: { urls: [previewWithCard(miniAppEmbedOf('https://tidepool.example/play'))] },
    replies: [
      ['tam', 14, '41 and I missed my stop'],
      ['greta', 29, '63. I do know my way around a ripple.'],
    ],
  },
  {
    by: 'priyam',
    hoursAgo: 38.8,
    channel: 'puzzles',
    likes: 9,
    text: `Crossings has a daily grid now and the Thursday one is rude. ${webOrigin}/~/explore/apps/crossings.example`,
    embeds: {
      urls: [
        {
          openGraph: {
            url: `${webOrigin}/~/explore/apps/crossings.example`,
            domain: new URL(webOrigin).host,
            title: 'Crossings',
            description: 'A small crossword that fits between two stations',
            image: mediaUrl('app-crossings.jpg'),
          },
        },
      ],
    },
  },
  {
    by: 'inez',
    hoursAgo: 8.1,
    channel: 'running',
    likes: 11,
    pinned: true,
    text: 'Vote for Sunday. The old quarry has a view and a hill; they are the same thing.',
    embeds: { urls: [previewOfFrame(sundayPoll)] },
    replies: [['lucho', 5, 'Which one has a tram back?', [['inez', 2, 'All of them, if you believe.']]]],
  },
  {
    by: 'pilar',
    hoursAgo: 44.2,
    likes: 9,
    text: 'The seed library is open again. We have far too many runner beans, please take some.',
    embeds: { urls: [previewOfFrame(seedLibrary)] },
  },
  {
    by: 'pilar',
    hoursAgo: 44.3,
    likes: 4,
    text: 'And bring the seedlings in.',
    embeds: { urls: [previewOfFrame(frostForecast)] },
  },
  {
    by: 'moss',
    hoursAgo: 47.5,
    likes: 7,
    text: 'A small edition of the ridge, for those who asked.',
    embeds: { urls: [previewOfFrame(ridgePrint)] },
  },
  {
    by: 'brimlark',
    hoursAgo: 71,
    likes: 2,
    text: 'Building a frame? This one fails in every way we know of, on purpose.',
    embeds: { urls: [previewOfFrame(frameBench)] },
  },
  {
    by: 'oskar',
    hoursAgo: 42.6,
    likes: 5,
    text: `My nephew has made a coin for his tree house. There are nine holders. Two of them are squirrels. ${webOrigin}/~/ca/0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012`,
    embeds: {
      urls: [
        {
          openGraph: {
            url: `${webOrigin}/~/ca/0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012`,
            domain: new URL(webOrigin).host,
            title: '$ACORN',
            description: 'Tree house money',
          },
          token: {
            ca: '0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012',
            ticker: 'ACORN',
            chain: 'base',
            imageUrl: mediaUrl('channel-growers.jpg'),
            swapIntent: { buy: { address: '0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012', chainId: 8453 } },
          },
        },
      ],
    },
    replies: [['yara', 11, 'The squirrels are the only ones with a long-term plan.']],
  },
  {
    by: 'esko',
    hoursAgo: 61.3,
    channel: 'kitchen',
    likes: 12,
    text: 'Made a small thing that looks at what is left in the cupboard and tells you it is dinner.',
    embeds: { urls: [previewWithCard(miniAppEmbedOf('https://pantry.example', '1:1'))] },
  },
  {
    by: 'sprocket',
    hoursAgo: 70.6,
    likes: 4,
    text: 'Tips for Tidepool come in dollars that don’t wobble, if you were wondering.',
    embeds: {
      urls: [
        previewWithCard({
          frameUrl: 'https://tidepool.example/tips',
          frameEmbed: {
            version: 'next',
            imageUrl: mediaUrl('sea-evening.jpg'),
            button: {
              title: 'View USDC',
              action: {
                type: 'view_token',
                token: 'eip155:8453/erc20:0x833589fCD6eDb6E08f4c7C32D4f71b54bdA02913',
              },
            },
          },
        }),
      ],
    },
  },
];
