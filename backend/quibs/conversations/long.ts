import type { Conversation } from '../conversation';

/** Threads that span several pages, nest deeply, or have replies disabled. */
export const long: Conversation[] = [
  {
    by: 'yuma',
    hoursAgo: 1.3,
    likes: 47,
    requibbedBy: ['inez', 'tam', 'davi'],
    text: 'Found one (1) red mitten on the number 4 tram. Very small. It has a duck on it. Please help me find the other half of this story.',
    replies: [
      ['mateus', 2, 'I drive the 4 on Tuesdays. Checking the cab.'],
      [
        'soledad',
        5,
        'We have a LEFT red mitten with a duck in the lost box at the library!!',
        [
          [
            'yuma',
            1,
            'mine is a RIGHT',
            [
              [
                'soledad',
                1,
                'I’m standing up at my desk.',
                [['davi', 1, 'I am also standing up and I have nothing to do with this']],
              ],
            ],
          ],
        ],
      ],
      ['coro', 8, 'My neighbour knits those. She makes exactly one pair each winter.'],
      ['coro', 11, 'Update: she says this year’s pair went to a boy called Emil on Harbour Street.'],
      [
        'petra',
        14,
        'Harbour Street has eleven front doors. I have photographed all of them for other reasons.',
      ],
      [
        'greta',
        17,
        'Emil waves at my ferry every morning at 8:10! Bobble hat. ONE mitten since Monday.',
        [
          [
            'yuma',
            1,
            'one mitten since monday',
            [['hal', 2, 'I’m at work and I have had to tell four people about Emil.']],
          ],
        ],
      ],
      ['otto', 20, 'I CAN SMELL THE MITTEN IF THAT HELPS'],
      [
        'kaveh',
        22,
        'Tram 4, library, Harbour Street. I have drawn the route of the mitten. It is nearly a circle.',
      ],
      ['marsh', 23, 'I don’t even like mittens and I have cancelled my evening.'],
      ['nadia', 24, 'Small hands get cold first. Hurry, but politely.'],
      ['pilar', 26, 'There is soup for whoever finds him. There is soup for Emil as well.'],
      ['esko', 27, 'Tram 4 just rang its bell twice outside my window. I believe it knows.'],
      ['tam', 29, 'Has anybody told the duck?'],
      ['reynard', 25, 'I will give you five coins for the duck.', [], { hidden: true }],
      [
        'greta',
        31,
        'It’s done. Both mittens, one very serious nod.',
        [['vilma', 2, 'And now everybody wear a scarf.']],
      ],
      ['vera', 33, 'It is a mitten.', [], { hidden: true }],
    ],
  },
  {
    by: 'juniper',
    hoursAgo: 12.2,
    likes: 16,
    channel: 'walks',
    text: 'Serious question: what is the best sandwich for the top of a hill?',
    replies: [
      [
        'pilar',
        4,
        'Omelette, cold, yesterday’s bread, wrapped while it’s still warm.',
        [
          [
            'amaru',
            5,
            'Egg at altitude is a bold decision for the group.',
            [
              [
                'pilar',
                3,
                'The group will ask for seconds.',
                [
                  [
                    'amaru',
                    2,
                    'The group will be downwind.',
                    [
                      [
                        'juniper',
                        6,
                        'I’m closing this before somebody says “tuna”. We have an omelette. Thank you all.',
                        [],
                        { replyDisabled: true },
                      ],
                    ],
                  ],
                ],
              ],
            ],
          ],
        ],
      ],
      ['ilse', 9, 'Whatever you like, on my bread.'],
      ['otto', 10, 'the one you drop'],
      ['teodor', 26, 'Cheese and pickle. This is not a matter of opinion.'],
    ],
  },
  {
    by: 'marsh',
    hoursAgo: 49.6,
    likes: 20,
    channel: 'cats',
    disallowed: true,
    text: 'This is a dog but I think we can all agree he has the right attitude.',
    replies: [
      ['nim', 3, 'We can not.'],
      ['otto', 4, 'who is he. can i meet him'],
    ],
  },
];
