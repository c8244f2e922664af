/** Posted one by one while the backend runs, so that a refresh finds something new. */
export const laterPosts: { by: string; text: string; channel?: string }[] = [
  { by: 'dot', text: 'ok who left the moon on' },
  { by: 'wend', text: 'Rain in nine minutes. You have time to get the washing in if you stop reading now.' },
  {
    by: 'ilse',
    text: 'Second batch is out. There are four cinnamon buns that nobody has asked for by name.',
    channel: 'kitchen',
  },
  { by: 'otto', text: 'SOMEONE IS AT THE DOOR' },
  { by: 'otto', text: 'it was Tuesday’s postman on a Friday. I have questions' },
  {
    by: 'sunniva',
    text: 'Stopped for a photo. Forgot the photo. Still here, it’s very nice.',
    channel: 'walks',
  },
  { by: 'marsh', text: 'Out of the queue. Into a different, shorter queue. Emotional.' },
  { by: 'priyam', text: 'The bug was a comma. It is always a comma. The comma has been asked to leave.' },
  { by: 'okon', text: 'Power cut. The synth is silent, the cat is not. Recording anyway.', channel: 'noise' },
  { by: 'hal', text: 'Break. Tea. Feet up. Eleven minutes of being a person.' },
  { by: 'tove', text: 'Somebody left a jar of varnish on deck with a bow on it. Bram?' },
  { by: 'bram', text: 'No idea what Tove is talking about.' },
  { by: 'ebb', text: 'Turned. It’s coming back in now.' },
  { by: 'juniper', text: 'Testing whether I can post from the top bunk of a night train. I can.' },
];
