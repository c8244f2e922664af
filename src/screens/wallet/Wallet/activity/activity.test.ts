/*
 * Checks the pure functions behind the activity list: grouping by date, matching remembered
 * transactions with the history, and the texts of a row. Two small factories build the entries and
 * state changes, so that each case names only the fields it is about.
 */
import type { ActivityEntry, StateChange } from '@/api/records/Wallet';
import { groupActivitiesByDate, reconcile } from './activityView';
import { amountLinesOf, getNameFromActivity, getTypeText } from './entryTexts';

/**
 * The fields replace defaults as a whole and aren't merged in depth. The two addresses differ so
 * that a text shows which one it used, as 0x1111...1111 for the sender.
 */
const entry = (txHash: string, fields: Partial<ActivityEntry> = {}): ActivityEntry => ({
  type: 'send',
  status: 'confirmed',
  timestamp: 0,
  stateChanges: [],
  transaction: { txHash, fromAddress: `0x${'1'.repeat(40)}`, toAddress: `0x${'2'.repeat(40)}` },
  ...fields,
});

test('entries join their date title wherever they stand; pending and repeated ones are left out', () => {
  // Months count from 0, so 9 is October. Noon keeps each entry well away from the day's borders.
  const on = (hash: string, month: number, day: number) =>
    entry(hash, { timestamp: new Date(2024, month, day, 12).getTime() });
  const entries = [
    on('a', 9, 2),
    on('b', 8, 29),
    on('c', 8, 28),
    on('d', 9, 1),
    on('a', 9, 2),
    entry('e', { status: 'pending' }),
  ];
  const titlesOn = (day: number) =>
    groupActivitiesByDate(entries, new Date(2024, 9, day)).map(row =>
      typeof row === 'string' ? row : row.transaction.txHash,
    );
  // On Wednesday 2 October the week began on Sunday 29 September, so b still belongs to it and c,
  // a day earlier, falls under its month. The entry d joins b although c stands between them.
  expect(titlesOn(2)).toEqual(['Today', 'a', 'This Week', 'b', 'd', 'September 2024', 'c']);
  // Sunday 6 October starts a new week, which leaves a and d to the month.
  expect(titlesOn(6)).toEqual(['This Month', 'a', 'd', 'September 2024', 'b', 'c']);
});

test('a remembered transaction stays pending until the history lists it as settled', () => {
  const listed = entry('0xb', { status: 'pending' });
  // The history spells the third hash in lower case, so matching must ignore case, yet the result
  // keeps the remembered spelling. A failed entry counts as settled too.
  const remembered = ['0xa', '0xb', '0xC'].map(txHash => ({ txHash }));
  expect(reconcile(remembered, [listed, entry('0xc', { status: 'failed' })])).toEqual({
    pending: [{ transaction: remembered[0] }, { transaction: remembered[1], activity: listed }],
    settledHashes: ['0xC'],
  });
});

const change = (
  direction: 'IN' | 'OUT',
  value: number | string,
  assetMetadata: StateChange['assetMetadata'] = {},
) => ({ direction, value, assetMetadata });
const ether = { name: 'Ether', symbol: 'ETH' };

// Each case gives the entry's fields, then the type text, the name and any amounts in order. Among
// the rules they fix: a tiny amount keeps its sign at four decimals, a name of 17 letters is cut
// after 16, a swap lists the gain before the loss, and a failed one has no sign because nothing
// moved.
test.each<[Partial<ActivityEntry>, string[]]>([
  [{ stateChanges: [change('OUT', '0.00004', ether)] }, ['Sent', 'To 0x2222...2222', '-0.0000 ETH']],
  [
    { type: 'receive', stateChanges: [change('IN', '12345000000')] },
    ['Received', 'From 0x1111...1111', '+1.2345e+10'],
  ],
  [
    {
      type: 'swap',
      stateChanges: [
        change('OUT', 1, ether),
        change('IN', 1500.5, { name: 'Seventeen letters', symbol: 'SL' }),
      ],
    },
    ['Swapped', 'Ether -> Seventeen letter...', '+1,500.5 SL', '-1 ETH'],
  ],
  [
    { type: 'swap', status: 'failed', stateChanges: [change('OUT', 1, ether)] },
    ['Swap failed', 'Unknown Swap', '1 ETH'],
  ],
  [
    { type: 'receive', stateChanges: [change('IN', 1, { assetType: 'NFT', name: 'Fern' })] },
    ['Received', 'Fern'],
  ],
  [{ type: 'approve', status: 'pending' }, ['Approving', 'Unknown']],
  [{ type: 'constructor' }, ['Constructor', 'Unknown']],
])('%j reads %j', (fields, texts) => {
  const item = entry('0xa', fields);
  // Spreading the amounts last also proves that there are no further lines, as for an NFT or an
  // approval.
  expect([
    getTypeText(item.type, item.status),
    getNameFromActivity(item),
    ...amountLinesOf(item).map(({ text }) => text),
  ]).toEqual(texts);
});
