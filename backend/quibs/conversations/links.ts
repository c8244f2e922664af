import { mediaUrl, pictureEmbed } from '../../pictures/media';
import type { Conversation } from '../conversation';

/** Videos, links, quotes, invites and unresolved embeds. */
export const links: Conversation[] = [
  {
    by: 'juniper',
    hoursAgo: 1.1,
    channel: 'photos',
    likes: 21,
    pictures: ['hills-green.jpg', 'lake-blue.jpg', 'pines-fog.jpg', 'snow-trail.jpg'],
    text: 'A year of the same footpath. It kept its side of the bargain.',
    replies: [
      ['sunniva', 4, 'The third one. You have been practising.'],
      ['kaveh', 9, 'You were four metres further left in winter.'],
    ],
  },
  {
    by: 'greta',
    hoursAgo: 2.7,
    likes: 28,
    text: 'Thirty seconds of nothing. Sound on, it’s mostly me breathing.',
    embeds: {
      videos: [
        {
          sourceUrl: mediaUrl('sea-clip.mp4'),
          thumbnailUrl: mediaUrl('sea-clip.jpg'),
          width: 640,
          height: 360,
          duration: 6000,
        },
      ],
    },
    replies: [['hal', 3, 'Watched it nine times. My shoulders are somewhere near where they should be.']],
  },
  {
    by: 'okon',
    hoursAgo: 10.9,
    channel: 'noise',
    likes: 16,
    text: 'Two oscillators, a bit in love, never quite in tune.',
    embeds: { videos: [{ sourceUrl: mediaUrl('scope-clip.mp4'), thumbnailUrl: mediaUrl('scope-clip.jpg') }] },
    replies: [['priyam', 6, 'Ratio 3:4 and a slowly wandering phase. This is the best thing on here today.']],
  },
  {
    by: 'zella',
    hoursAgo: 3.8,
    channel: 'books',
    likes: 12,
    text: 'For everyone who asked why we need a reading room: this is why. https://quietrooms.example/why-we-still-need-reading-rooms',
    embeds: {
      urls: [
        {
          openGraph: {
            url: 'https://quietrooms.example/why-we-still-need-reading-rooms',
            domain: 'quietrooms.example',
            title: 'Why we still need reading rooms',
            description: 'Heat, light, a chair, and nobody asking you to buy anything.',
            image: mediaUrl('window-plants.jpg'),
            useLargeImage: true,
          },
        },
      ],
    },
    replies: [['soledad', 8, 'Printed it. It now hangs behind my desk, at eye level, for the mayor.']],
  },
  {
    by: 'thijs',
    hoursAgo: 11.2,
    channel: 'bikes',
    likes: 8,
    text: 'The city has published where it will paint the new lanes. Page 14 is very satisfying. https://cityworks.example/lanes',
    embeds: {
      urls: [
        {
          openGraph: {
            url: 'https://cityworks.example/lanes',
            domain: 'cityworks.example',
            title: 'Cycle lanes: what changes in spring',
            description: 'Nineteen streets, one map.',
            image: mediaUrl('contours.jpg'),
          },
        },
      ],
    },
    replies: [['yara', 4, 'I drew page 14. Thank you. Nobody ever gets to page 14.']],
  },
  {
    by: 'gus',
    hoursAgo: 33.7,
    likes: 6,
    text: 'An old friend’s site about valves. He refuses to update it and he is right. http://valves-and-tea.example',
    embeds: {
      urls: [
        {
          openGraph: {
            url: 'http://valves-and-tea.example',
            domain: 'valves-and-tea.example',
            title: 'Valves & Tea',
            description: 'Best viewed in an armchair.',
            image: mediaUrl('no-longer-there.jpg'),
            useLargeImage: true,
          },
        },
      ],
    },
  },
  { by: 'hal', hoursAgo: 2.05, text: 'This, but it’s my whole week.', likes: 14, quotes: ['first-loaf'] },
  {
    by: 'wyn',
    hoursAgo: 0.5,
    text: 'These two belong together.',
    likes: 9,
    quotes: ['ridge-dawn', 'green-bike'],
  },
  {
    by: 'nadia',
    hoursAgo: 23.6,
    channel: 'kitchen',
    likes: 12,
    quotes: ['beans'],
    pictures: ['soup.jpg'],
    text: 'Followed it to the letter, then kept going until it was soup. I regret nothing.',
  },
  {
    by: 'tam',
    hoursAgo: 47.4,
    likes: 7,
    text: 'recording from the harbour mic, there’s a very opinionated shrimp in it',
    embeds: { unknowns: [{ source: 'https://underwater-ears.example/shrimp-0412' }] },
    replies: [['okon', 4, 'I need this shrimp in my studio.']],
  },
  {
    by: 'juniper',
    hoursAgo: 54.8,
    likes: 10,
    text: 'We have a group for planning Sunday walks. Mostly sandwiches, some maps. Come along.',
    embeds: {
      groupInvites: [
        {
          inviteCode: 'sunday-boots',
          imageUrl: mediaUrl('channel-walks.jpg'),
          name: 'Sunday boots',
          numParticipants: 14,
          description: 'Routes, lifts, who brings the good thermos',
        },
      ],
    },
  },
  {
    by: 'petra',
    hoursAgo: 61.7,
    channel: 'photos',
    likes: 15,
    text: `Evening, third floor, no filter, one lamp. ${mediaUrl('city-evening.jpg')}`,
    embeds: { images: [{ url: mediaUrl('city-evening.jpg'), sourceUrl: mediaUrl('city-evening.jpg') }] },
  },
  {
    by: 'rasha',
    hoursAgo: 9.9,
    channel: 'bikes',
    likes: 13,
    text: 'Saturday at the bike kitchen: how a chain works, where the good coffee is, and what happened to the green one.',
    quotes: ['green-bike'],
    embeds: {
      images: [pictureEmbed('coffee.jpg'), pictureEmbed('bike.jpg')],
      urls: [
        {
          openGraph: {
            url: 'https://millane-bikes.example/saturday',
            domain: 'millane-bikes.example',
            title: 'Saturday workshop',
            description: 'Free. Wear something you don’t love.',
            image: mediaUrl('bike.jpg'),
          },
        },
      ],
    },
  },
];
