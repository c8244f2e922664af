/** What the phones' JavaScript engine lacks, though TypeScript, Node.js and browsers have it. */
export const missingInEngine = {
  globals: ['Atomics'],
  statics: [
    'Array.fromAsync',
    'RegExp.escape',
    'crypto.subtle',
    'Intl.DisplayNames',
    'Intl.DurationFormat',
    'Intl.ListFormat',
    'Intl.Locale',
    'Intl.PluralRules',
    'Intl.RelativeTimeFormat',
    'Intl.Segmenter',
  ],
  /** iOS has `formatToParts`, but only splits the finished text, often wrongly. */
  methods: ['toSorted', 'formatToParts'],
  /** Arrays have some of these, but typed arrays and array buffers don't. */
  bufferMethods: ['toReversed', 'with', 'transfer', 'transferToFixedLength'],
};
