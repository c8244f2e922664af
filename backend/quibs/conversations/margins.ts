import type { Conversation } from '../conversation';

/** By people whom the first account has muted or blocked, and by one without a picture. */
export const margins: Conversation[] = [
  {
    by: 'hawker',
    hoursAgo: 131,
    text: 'Day 41 of telling you about my newsletter. It is about newsletters.',
  },
  { by: 'hawker', hoursAgo: 155, text: 'Day 40 of telling you about my newsletter.' },
  { by: 'grouse', hoursAgo: 142, text: 'Paper maps are for people who enjoy being lost.' },
  { by: 'pell', hoursAgo: 149, text: 'Will add a picture once I find one where I am not blinking.' },
];
