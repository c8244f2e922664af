/*
 * Checks the wording of ledger rows by flattening each row into one line: the sign, the title, the
 * description and the types of its actions. The cases cover both directions, a muted user on
 * either side, gifts with and without a note, and kinds that have no row.
 */
import type { UserRecord } from '@/api/records/UserRecord';
import type { ZintTransaction } from '@/api/records/ZintTransaction';
import { ledgerRow } from './ledgerRow';

const ann = { zun: 1, username: 'ann' } as UserRecord;
/**
 * `invisible` is what counts as muted. This user appears as sender and as recipient, because only
 * a sender gets the "(Muted)" mark.
 */
const muted = { zun: 2, username: 'bo', viewerContext: { invisible: true } } as UserRecord;
const channel = { key: 'cats' };

/**
 * The content is spread last, so a case can replace the amount of 1,000. A `memo` inside it is the
 * gift's note, apart from the `memo` that names the kind.
 */
const summarize = (type: ZintTransaction['type'], memo: string, content: object) => {
  const row = ledgerRow({ type, memo, timestamp: 0, content: { amount: 1000, ...content } });
  const actions = row?.actions?.map(action => action.type) ?? [];
  // A missing description is filtered out, and a missing row passes through as undefined.
  return (
    row &&
    [row.incomingTransaction ? '+' : '-', row.title, row.description, ...actions].filter(Boolean).join(' | ')
  );
};

// 'constructor' is a name that plain objects inherit, so it shows that only the table's own keys
// count as kinds.
test.each([
  ['receive', 'tip', { from: ann, to: muted }, '+ | @ann | Gifted you 1,000 zints! | reply'],
  [
    'receive',
    'tip',
    { from: muted, to: ann },
    '+ | @bo (Muted) | @bo (Muted) gifted you 1,000 zints! | reply',
  ],
  ['receive', 'tip', { from: muted, to: ann, memo: 'GM' }, '+ | @bo (Muted) | GM | reply'],
  ['send', 'tip', { from: ann, to: muted }, '- | @bo | You gifted @bo 1,000 zints!'],
  ['send', 'tip', { from: ann, to: muted, memo: 'GM' }, '- | @bo | You: GM'],
  [
    'receive',
    'tip-quib',
    { from: ann, to: muted, quibHash: '0x1' },
    '+ | @ann | Gifted you for a quib | viewQuib | reply',
  ],
  ['send', 'mint', { assetMintUrl: '' }, '- | Mint'],
  ['receive', 'create-channel', { channel }, '+ | Refund for creation of channel /cats'],
  ['receive', 'invite-with-zints', { from: ann, message: 'Returned' }, '+ | @ann | Returned'],
  [
    'receive',
    'quib-in-channel-with-zints',
    { from: muted, channel },
    '+ | From @bo (Muted) for quibbing in /cats | Received from @bo to be able to quib in cats',
  ],
  ['receive', 'new-kind', {}, undefined],
  ['receive', 'constructor', {}, undefined],
] as const)('%s %s %j', (type, memo, content, summary) => {
  expect(summarize(type, memo, content)).toBe(summary);
});
