/*
 * Holds ready-written conversations about cooking, growing, pets and cards, as plain data with
 * nothing computed on load. Each entry gives its age in hours and each reply its delay in minutes,
 * so the set carries no fixed dates and keeps its spacing whenever it is used. Replies nest inside
 * the reply they answer, which makes the shape of the array the shape of the thread. Two entries
 * also carry a name, and through it quibs in the links set quote them. Authors, channels and names
 * are plain strings, so the compiler does not catch a misspelt one.
 */
import type { Conversation } from '../conversation';

/**
 * Entries are not sorted by age: 10.4 hours follows 28.7, so array position says nothing about
 * time. Nested delays read in order only when counted from the message they answer: under the
 * first loaf, 38, 12 and 8 put the last reply 58 minutes after a quib that is 132 minutes old.
 * Keep such sums below the age, above all for the soup at 0.3 hours, which leaves 18 minutes. A
 * named quib must also stay older than its quoters: “first-loaf” at 2.2 is quoted at 2.05, nine
 * minutes later, and “beans” at 24.9 is quoted at 23.6.
 */
export const home: Conversation[] = [
  {
    by: 'pilar',
    hoursAgo: 0.3,
    channel: 'kitchen',
    pictures: ['soup.jpg'],
    likes: 26,
    text: 'Pumpkin, ginger, a spoon of peanut butter nobody needs to know about. Dinner is in twenty minutes and there is too much, as agreed.',
    replies: [
      ['esko', 3, 'On my way. I live 900 kilometres away.'],
      [
        'nadia',
        7,
        'How much ginger?',
        [['pilar', 2, 'Until your grandmother would say “enough”. Then a little more.']],
      ],
    ],
  },
  {
    by: 'ilse',
    hoursAgo: 2.2,
    channel: 'kitchen',
    pictures: ['bread.jpg'],
    likes: 34,
    name: 'first-loaf',
    text: 'First loaf out. You can hear it crackle if the street is quiet, and at this hour the street is mine.',
    replies: [
      ['hal', 5, 'I was awake too. Wish this app had smell.'],
      [
        'juniper',
        38,
        'What flour are you on at the moment? Mine has gone sulky since the cold came.',
        [
          [
            'ilse',
            12,
            'Half strong white, a third wholemeal, the rest rye. And put it somewhere 24 degrees. It is not sulking, it is cold.',
            [['juniper', 8, 'It now lives on top of the router and it has never been happier.']],
          ],
        ],
      ],
    ],
  },
  {
    by: 'fenna',
    hoursAgo: 6.6,
    channel: 'growers',
    pictures: ['tomatoes.jpg'],
    likes: 23,
    text: 'Found this one in my phone and had to sit down. Only 212 days to go.',
    replies: [
      [
        'moss',
        16,
        'Which is the stripy one?',
        [['fenna', 3, 'No idea. A woman on a train gave me seeds in a napkin.']],
      ],
      ['lorna', 29, 'The bees asked me to say they are ready when you are.'],
    ],
  },
  {
    by: 'basil',
    hoursAgo: 8.3,
    pictures: ['coffee.jpg'],
    likes: 15,
    text: 'I said one coffee and twenty minutes of writing. It has been two hours and the notebook says “milk, stamps”.',
    replies: [
      ['quill', 11, 'Stamps is a strong opening.'],
      ['dot', 13, 'milk is the twist'],
    ],
  },
  {
    by: 'pilar',
    hoursAgo: 24.9,
    channel: 'kitchen',
    likes: 37,
    requibbedBy: ['juniper', 'nadia'],
    name: 'beans',
    text: 'Beans, once and for all:\n\n1. Soak them. Yes, really.\n2. New water.\n3. One onion, whole.\n4. Bay leaf.\n5. No salt yet.\n6. Low, lower, lowest.\n7. Taste at 60 minutes.\n8. Taste at 75.\n9. Now salt.\n10. Olive oil, more than you think.\n11. Lid on, heat off.\n12. Go for a walk.\n13. Come back.\n14. Better than you remember. Always.',
    replies: [
      ['marsh', 8, 'Step 12 is where I lose the house.'],
      [
        'oskar',
        15,
        'Salt at the start does not make them tough, for what it is worth. I tested it with eight jars and a spreadsheet.',
        [['pilar', 6, 'I know. But my grandmother is watching.', [['oskar', 2, 'Withdrawn.']]]],
      ],
      ['juniper', 52, 'Did the walk. Found a second walk. Beans survived.'],
    ],
  },
  {
    by: 'juniper',
    hoursAgo: 28.7,
    channel: 'kitchen',
    likes: 11,
    pictures: ['oranges.jpg'],
    text: 'Marmalade season is a personality test and I am failing it one peel at a time.',
    replies: [
      ['vilma', 14, 'Thicker than you think, darling. Then stop.'],
      ['ilse', 33, 'Save me a jar, I have a brioche that needs company.'],
    ],
  },
  {
    by: 'nim',
    hoursAgo: 10.4,
    channel: 'cats',
    likes: 41,
    text: 'The box was for me. What came in the box is, regrettably, for them.',
    replies: [
      ['yuma', 4, 'may I draw this'],
      ['nim', 9, 'You may. Left side. My good one.'],
      ['davi', 17, 'How many boxes do you currently own?', [['nim', 5, 'All of them.']]],
    ],
  },
  {
    by: 'otto',
    hoursAgo: 11.8,
    likes: 30,
    text: 'Today I met Biscuit. Biscuit is a very small dog with a very large voice. We agreed on everything.',
    replies: [
      ['davi', 6, 'Please continue this series for the rest of my life.'],
      ['nim', 20, 'Unfollow.', [['otto', 1, 'HI NIM']]],
    ],
  },
  {
    by: 'fenna',
    hoursAgo: 48.2,
    channel: 'growers',
    pictures: ['window-plants.jpg'],
    likes: 16,
    text: 'The windowsill intensive care unit. Left to right: recovering, dramatic, thriving out of spite.',
    replies: [
      [
        'coro',
        12,
        'I made the middle pot! I would know that wobble anywhere.',
        [['fenna', 4, 'It is the best one. The wobble is load-bearing.']],
      ],
    ],
  },
  {
    by: 'ilse',
    hoursAgo: 53.9,
    channel: 'kitchen',
    likes: 19,
    text: 'Someone came in at seven and asked for “the bread that makes the noise”. I have never felt so understood.',
  },
  {
    by: 'hal',
    hoursAgo: 60.1,
    likes: 35,
    text: 'Mrs. K., 91, on ward 3, has beaten me at cards four nights in a row. She says I have an honest face and I should work on that.',
    replies: [
      [
        'vilma',
        25,
        'Tell her there is a chair free on Thursdays. Real money. Well. Buttons.',
        [
          [
            'hal',
            31,
            'She wants to know how many buttons.',
            [['vilma', 8, 'A jar.', [['hal', 4, 'She is asking for a discharge date.']]]],
          ],
        ],
      ],
      ['quill', 44, 'An honest face is a terrible thing to carry around a card table.'],
    ],
  },
  {
    by: 'vilma',
    hoursAgo: 69.8,
    likes: 28,
    text: 'My grandson set this up for me. I have now corrected his spelling on it.',
    replies: [
      ['davi', 3, 'Welcome. You will run this place by Friday.'],
      ['marsh', 9, 'Finally, moderation.'],
    ],
  },
  {
    by: 'nim',
    hoursAgo: 76.5,
    channel: 'cats',
    likes: 36,
    text: 'I have decided we are awake.',
    replies: [
      [
        'ilse',
        2,
        'I have been awake for two hours, come over.',
        [['nim', 1, 'Is there butter', [['ilse', 1, 'There is nothing but butter.']]]],
      ],
    ],
  },
  {
    by: 'lorna',
    hoursAgo: 88.3,
    channel: 'growers',
    likes: 14,
    text: 'Put an ear to the hive today. Forty thousand of them, humming one note, keeping the middle at 25 degrees with nothing but shivering. I complained about the heating bill and felt silly.',
  },
  {
    by: 'nadia',
    hoursAgo: 99.1,
    channel: 'kitchen',
    likes: 12,
    text: 'Is a stew just a soup that made something of itself?',
    replies: [
      ['esko', 6, 'Careful.'],
      ['pilar', 11, 'A soup is a stew that knows how to listen.'],
      ['teodor', 40, 'I would like to see a definition before we proceed.'],
    ],
  },
  {
    by: 'otto',
    hoursAgo: 107.7,
    likes: 24,
    text: 'There was a ball. Then there was no ball. Then, and please sit down for this, there was the ball again.',
  },
  {
    by: 'oskar',
    hoursAgo: 121.4,
    channel: 'kitchen',
    likes: 9,
    text: 'Sharpened the good knife. Sliced a tomato so thin it only had one side.',
  },
];
