/*
 * Holds ready-written conversations about puzzles, books, running, choir and film, again as plain
 * data whose times are relative. Unlike the home set, the entries run from newest to oldest, from
 * 5.9 to 115.3 hours, and sibling replies run from the shortest delay to the longest. None of them
 * has a name, so an entry needs one before another quib can quote it. Replies here stop at the
 * nested list; one that needs details but has no answers must put an empty list in fourth place,
 * because a reply is a tuple read by position.
 */
import type { Conversation } from '../conversation';

/**
 * Several texts depend on each other, so change them together. In the ferry puzzle the boats have
 * covered three widths between them at the second meeting, so the left one has gone 3 × 700 = 2100
 * m, which is one width plus 400, and the water is 1700 m wide, as the replies say. That thread is
 * the deepest here, four replies down, and ends 48 + 11 + 9 + 6 = 74 minutes in. The puzzle answer
 * at 29.9 hours sits exactly a day before it. Apostrophes are typographic because a straight one
 * would end the single-quoted string.
 */
export const minds: Conversation[] = [
  {
    by: 'teodor',
    hoursAgo: 5.9,
    channel: 'puzzles',
    likes: 17,
    text: 'Today’s puzzle. Two ferries leave opposite shores at the same moment, each at its own steady speed. They first meet 700 m from the left shore, turn round at the far side without a pause, and meet again 400 m from the right shore. How wide is the water? No algebra needed, only calm.',
    replies: [
      ['priyam', 12, 'Got it. Kicked myself, then got it again the short way.'],
      [
        'greta',
        21,
        'As someone who does this for a living: we do not turn round without a pause. There is coffee.',
        [['teodor', 5, 'The coffee is left as an exercise.']],
      ],
      [
        'tam',
        48,
        'is it 1700',
        [
          [
            'teodor',
            11,
            'It is. How did you do it?',
            [
              [
                'tam',
                9,
                'at the second meeting they have done three widths together. so the left one did three times 700, thats 2100, minus the 400 it came back',
                [['teodor', 6, 'This is why I still get up at six.']],
              ],
            ],
          ],
        ],
      ],
    ],
  },
  {
    by: 'zella',
    hoursAgo: 15.4,
    channel: 'books',
    likes: 14,
    text: 'Vote is in. January is the lighthouse one, by four votes. The people who wanted the 900-page one have been given biscuits and a telephone number.',
    replies: [
      ['soledad', 8, 'We have three copies at the desk and one in large print.'],
      [
        'corvin',
        26,
        'I will be reading the 900-page one in protest.',
        [['zella', 4, 'We know. We all know. See you in June.']],
      ],
      [
        'elif',
        63,
        'The translation is very good. Page 41 has a joke that only half works in English and she saved the other half for page 60.',
      ],
    ],
  },
  {
    by: 'quill',
    hoursAgo: 19.7,
    likes: 26,
    text: 'Dear person who lived here before me,\n\nYour seed catalogues still come. I had meant to send them back, and then in March I opened one, and now there are runner beans up the drainpipe and I am on first-name terms with the man who sells string. I do not know where you went. I hope there is a wall there that faces south. If you ever pass by: the third step is still loose, the beans are yours, and somebody called Aunt Margit rings on Sundays and has decided I will do.',
    replies: [
      ['fenna', 9, 'Aunt Margit has excellent judgement.'],
      ['vilma', 15, 'Fix the step.', [['quill', 7, 'Yes, ma’am.']]],
      [
        'hal',
        31,
        'Read this to the whole ward at handover. You have eleven new readers and one marriage proposal.',
      ],
    ],
  },
  {
    by: 'corvin',
    hoursAgo: 23.1,
    pictures: ['film-frame.jpg'],
    likes: 12,
    text: 'Nothing happens in this film for two hours and then a man closes a gate. I have thought about the gate all day.',
    replies: [
      ['marsh', 6, 'Does he come back through the gate', [['corvin', 2, 'I will not spoil the gate.']]],
      ['zella', 30, 'Was there at least a dog?', [['corvin', 3, 'There is the SOUND of a dog.']]],
    ],
  },
  {
    by: 'teodor',
    hoursAgo: 29.9,
    channel: 'puzzles',
    likes: 13,
    text: 'Yesterday’s answer: the baker is lying and the clock is slow. Eleven correct solutions, one poem, one complaint from a baker.',
    replies: [['ilse', 3, 'I stand by the complaint.']],
  },
  {
    by: 'elif',
    hoursAgo: 37.3,
    likes: 23,
    text: 'There is a word in my grandmother’s dialect for “the last person at a party, who is washing up so that they don’t have to leave”. I have been looking for it in English for nine years. I think it is just “Elif”.',
    replies: [
      ['pilar', 5, 'At my house it is “family”.'],
      ['quill', 11, 'Keeping this one.'],
      ['birgit', 39, 'In our choir we have four of you. The cups have never been so clean.'],
    ],
  },
  {
    by: 'inez',
    hoursAgo: 43.8,
    channel: 'running',
    likes: 18,
    text: 'Thursday numbers: 23 people, 2 dogs, 1 wrong turn (mine), 0 left behind. Next week the river loop, 6 km, a talking pace. If you can’t talk, slow down. If you can’t stop talking, welcome.',
    replies: [
      [
        'lucho',
        7,
        'I was the one at the back',
        [['inez', 2, 'I was behind you, Lucho.', [['lucho', 1, 'I know. Thank you for the song.']]]],
      ],
      ['juniper', 18, 'First time I finished without bargaining with God. See you Thursday.'],
      ['otto', 22, 'I WAS ONE OF THE DOGS'],
    ],
  },
  {
    by: 'lucho',
    hoursAgo: 50.5,
    likes: 27,
    text: 'Match report: lost 6–1. But the 1! The 1 was beautiful! It came off my knee and three people hugged me, one of them from the other team.',
    replies: [
      ['kit', 4, 'I let in six and I was still man of the match, so you can imagine.'],
      ['inez', 9, 'Improving!'],
      ['otto', 12, 'was there a ball'],
    ],
  },
  {
    by: 'soledad',
    hoursAgo: 62.4,
    channel: 'books',
    likes: 21,
    text: 'Found in returned books this month: a bus ticket from 1994, one (1) slice of cheese, pressed clover, a shopping list that says “be kinder”, and a bookmark from a library that burned down before I was born.',
    replies: [
      ['quill', 6, 'I would read the novel that goes with that list.'],
      ['oskar', 14, 'What kind of cheese?', [['soledad', 3, 'Formerly a soft one.']]],
    ],
  },
  {
    by: 'tam',
    hoursAgo: 65.3,
    likes: 16,
    text: 'people keep asking so: yes, that white square thing on the beach is a cuttlebone. yes it is the inside of the animal. no, it is not rude to pick it up',
    replies: [['ebb', 18, 'There are forty on the long sand today, wind brought them in.']],
  },
  {
    by: 'inez',
    hoursAgo: 81.7,
    channel: 'running',
    likes: 12,
    text: 'You don’t need the shoes. You need Thursday.',
  },
  {
    by: 'priyam',
    hoursAgo: 86.9,
    channel: 'puzzles',
    likes: 15,
    text: 'Crossword clue I am unreasonably proud of: “Sounds like we’re sorry for the bird (4)”. Take your time.',
    replies: [
      ['odell', 14, 'Not a wren. I have been through this with wrens.'],
      ['basil', 47, 'I have four letters and no friends left.'],
    ],
  },
  {
    by: 'zella',
    hoursAgo: 94.6,
    channel: 'books',
    likes: 10,
    text: 'Reminder that you may stop reading a book you don’t like. Nobody checks. I check, but I am on your side.',
  },
  {
    by: 'birgit',
    hoursAgo: 102.8,
    likes: 17,
    text: 'Tonight at choir the heating failed, the basses were late, and for four bars, purely by accident, it was perfect. Nobody dared to turn the page.',
  },
  {
    by: 'corvin',
    hoursAgo: 115.3,
    likes: 7,
    text: 'The cinema was empty except for me and a man who laughed at the sad parts. By the end I saw his point.',
  },
];
