/*
 * Builds complete quibs and embeds for tests, with the fields passed in replacing the defaults
 * whole.
 */
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';

export const makeEmbeds = (embeds: Partial<QuibEmbeds> = {}): QuibEmbeds => ({
  images: [],
  urls: [],
  unknowns: [],
  ...embeds,
});

/**
 * Both hashes are the same by default; overriding `hash` alone leaves `threadHash` as it is.
 */
export const makeQuib = (quib: Partial<QuibRecord> = {}): QuibRecord => ({
  hash: '0xabcdef1234567890abcdef1234567890abcdef12',
  threadHash: '0xabcdef1234567890abcdef1234567890abcdef12',
  author: { zun: 1, username: 'alice' },
  text: '',
  timestamp: 0,
  replies: { count: 0 },
  reactions: { count: 0 },
  requibs: { count: 0 },
  ...quib,
});
