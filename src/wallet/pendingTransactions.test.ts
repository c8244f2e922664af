/*
 * Drives the pending list through its hooks and plain functions, over the storage that they all
 * share. The hooks add and remove entries, and functions such as findListedTransaction and
 * firstUnusedNonce read the same stored text back. Removing marks an entry as settled and keeps it
 * for a while, whereas forgetting drops it at once; many expected values rest on that difference.
 * Tests that replace the clock, the app's state or storage.set put them back, or later tests would
 * run with the change.
 */
import { act } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { clearAccountRecords } from '@/storage/accountRecords';
import { pendingTransactionsKey, storage } from '@/storage/syncStorage';
import { renderWithApi } from '@/testing/renderWithApi';
import { base } from './chains';
import {
  findListedTransaction,
  findOrdered,
  firstUnusedNonce,
  forgetPendingTransaction,
  isLatest,
  isRequestPending,
  type PendingTransaction,
  useWalletPendingTransactions,
} from './pendingTransactions';
import { replaceTransaction } from './transactions/replaceTransaction';

/**
 * Read at each call of useWallet, so assigning another address signs in another account from the
 * next render on. Jest only lets a mock factory use outer variables whose names begin with "mock".
 */
let mockAddress = '0xc1';
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ address: mockAddress }) }));

afterEach(() => storage.delete(pendingTransactionsKey));

/**
 * The nonce is the hash read as a number, so different hashes never compete for a nonce unless a
 * test sets it. Without serialized bytes the entry counts as handed over, not sent. The value is a
 * bigint too large for a plain number, which shows whether storing keeps it exact.
 */
const signed = (txHash: string) => ({
  address: '0xa1',
  chain: base,
  txHash,
  nonce: Number(txHash),
  request: { to: '0xb2', value: 10n ** 20n, chain: base } as const,
  metadata: { type: 'send', target: { type: 'user', zun: 3 } } as const,
});

test('a transaction has one entry until it is removed or undone, also after a restart', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  expect(result.current.pendingTransactions).toEqual([]);
  // Taken from the first render and used throughout: they read the storage at each call, so they
  // don't go stale.
  const { addPendingTransaction, removePendingTransaction } = result.current;
  const listed = () => result.current.pendingTransactions.map(({ txHash }) => txHash);
  // The second '0x02' replaces the first in its place instead of adding an entry.
  for (const hash of ['0x01', '0x02', '0x02']) await act(() => addPendingTransaction(signed(hash)));
  const undo = await act(() => addPendingTransaction(signed('0x03')));
  expect(listed()).toEqual(['0x01', '0x02', '0x03']);

  await act(() => removePendingTransaction('0x01'));
  // The undo forgets 0x03 altogether, while 0x01 is only marked as settled and is still in the
  // storage.
  await act(async () => undo());
  expect(listed()).toEqual(['0x02']);

  const restarted = await renderWithApi(useWalletPendingTransactions, {});
  expect(restarted.result.current.pendingTransactions).toMatchObject([
    { chain: base, nonce: 2, request: { value: 10n ** 20n } },
  ]);
  // The chain is stored as its id alone, also inside the request, and looked up again on reading.
  expect(storage.getString(pendingTransactionsKey)).not.toContain('rpcUrls');
  expect(result.current.getPendingTransaction('0x01')).toBeUndefined();

  // As in another browser tab.
  await act(() => restarted.result.current.addPendingTransaction(signed('0x04')));
  // The first hook adds to what is stored now, not to what it last rendered; otherwise it would
  // overwrite 0x04.
  await act(() => addPendingTransaction(signed('0x05')));
  expect(listed()).toEqual(['0x02', '0x04', '0x05']);

  // Nothing but the pending ones outlives a sign-out, and only their account sees them again.
  expect(storage.getString(pendingTransactionsKey)).toContain('0x01');
  await act(clearAccountRecords);
  expect(storage.getString(pendingTransactionsKey)).not.toContain('0x01');
  // Entries carry the address they were added under, so the same stored text gives this account an
  // empty list.
  mockAddress = '0xc2';
  const next = await renderWithApi(useWalletPendingTransactions, {});
  expect(next.result.current.pendingTransactions).toEqual([]);
  mockAddress = '0xc1';
  const returned = await renderWithApi(useWalletPendingTransactions, {});
  expect(returned.result.current.pendingTransactions).toMatchObject([
    { txHash: '0x02', request: { value: 10n ** 20n } },
    { txHash: '0x04' },
    { txHash: '0x05' },
  ]);
});

test('a payment that ends in the background stays listed until the app is back in front', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  await act(() => result.current.addPendingTransaction(signed('0x01')));
  // Has to be in place before the removal, which registers its listener while the app is in the
  // background.
  const listen = jest.spyOn(AppState, 'addEventListener');
  AppState.currentState = 'background';
  await act(() => result.current.removePendingTransaction('0x01'));
  expect(result.current.pendingTransactions).toHaveLength(1);
  AppState.currentState = 'active';
  // Setting currentState notifies nobody, so the listener that the removal registered is called by
  // hand.
  const change = listen.mock.lastCall?.[1] as (state: AppStateStatus) => void;
  await act(async () => change('active'));
  expect(result.current.pendingTransactions).toEqual([]);
  listen.mockRestore();
});

const context = { domain: 'app.example' };

test('an order that nobody has heard of is the same one for a day, and an equal request is told of as long', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  const metadata = { type: 'misc', context: { ...context, order: 'Beans' } } as const;
  const payment = { from: '0xa1', to: '0xb2', value: '0x1' } as const;
  const isPending = () => isRequestPending({ address: '0xa1', chainId: base.id }, payment);
  // Both entries name the same order and hold an equal payment; findOrdered gives the first of
  // them.
  for (const txHash of ['0x01', '0x02'])
    await act(() =>
      result.current.addPendingTransaction({
        ...signed(txHash),
        metadata,
        request: { method: 'eth_sendTransaction', params: [payment] },
      }),
    );
  // Settled entries normally stop counting as pending, but these still carry an order that its
  // requester hasn't heard of.
  for (const txHash of ['0x01', '0x02']) await act(() => result.current.removePendingTransaction(txHash));
  expect([findOrdered('Beans')?.txHash, isPending()]).toEqual(['0x01', true]);
  // 25 hours is one more than longestOrder, so neither the order nor the equal request counts any
  // longer.
  jest.useFakeTimers({ now: Date.now() + 25 * 3_600_000 });
  expect([findOrdered('Beans'), isPending()]).toEqual([undefined, false]);
  jest.useRealTimers();
});

/**
 * The quote can be empty, since only the type of the metadata decides how long a swap may wait.
 */
const swap = { metadata: { type: 'swap', quote: {} as never } } as const;
const order = { metadata: { type: 'misc', context: { ...context, order: 'Beans' } } } as const;

// Each row gives the expected isWanted, the fields that differ from a plain payment, and the age
// in milliseconds. A payment may wait 3,600,000, so two hours are too long, and a time in the
// future is refused as well. A request without an order has a limit of 0, so it isn't wanted even
// at once. Undefined means that nothing is found at all.
test.each<[string, boolean | undefined, Partial<PendingTransaction>, number]>([
  ['a payment', true, {}, 0],
  ['one that has waited for hours', false, {}, 2 * 3_600_000],
  ['one of before the clock was set back', false, {}, -2 * 3_600_000],
  ['a swap', true, swap, 0],
  ['a swap at an old price', false, swap, 180_000],
  ["a mini app's request", false, { metadata: { type: 'misc', context } }, 0],
  ["a frame's payment", true, order, 0],
  ["a frame's payment after a while", false, order, 180_000],
  ['one that was cancelled', undefined, { isCancelled: true }, 0],
])('what may go out again: %s', async (_name, isWanted, fields, age) => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  const { addPendingTransaction, removePendingTransaction } = result.current;
  // Written in another case than the stored '0xa1', as addresses are compared without regard to
  // case.
  const sender = { address: '0xA1', chainId: base.id };
  // The serialized bytes make the entry count as sent; without them findListedTransaction would
  // find nothing.
  await act(() => addPendingTransaction({ ...signed('0x07'), serialized: '0x02', ...fields }));
  // The clock moves only after the entry was added, so the whole shift becomes its age.
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + age);
  const listed = findListedTransaction(sender, 7);
  expect([listed?.isWanted, listed?.isPayment]).toEqual([isWanted, isWanted && !fields.metadata]);
  expect(findListedTransaction({ ...sender, chainId: 1 }, 7)).toBeUndefined();

  // Its nonce is known to be used only if it was mined.
  await act(() => removePendingTransaction('0x07'));
  // The settled entry has left the list but still marks nonce 7 as used, so the next one is 7 + 1
  // = 8.
  expect([findListedTransaction(sender, 7), firstUnusedNonce(sender)]).toEqual([undefined, 8]);
  now.mockRestore();
  // Forgetting leaves no trace of the nonce, as it may be free, and the count falls back to 0.
  await act(() => forgetPendingTransaction('0x07'));
  expect(firstUnusedNonce(sender)).toBe(0);
});

test("a payment with the nonce of a transaction that a page was handed takes the other's place", async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  const { addPendingTransaction } = result.current;
  const latest = () => result.current.pendingTransactions.filter(isLatest).map(({ txHash }) => txHash);
  await act(() => addPendingTransaction({ ...signed('0x11'), metadata: { type: 'misc', context } }));
  // Hash 0x11 gives nonce 17, and so the two compete for one place.
  const payment = { ...signed('0x12'), nonce: 17 };
  const undo = await act(() => addPendingTransaction(payment));
  expect(latest()).toEqual(['0x12']);
  await act(async () => undo());
  expect(latest()).toEqual(['0x11']);
  await act(() => addPendingTransaction(payment));
  // 0x11 remains among the pending ones, but the last entry with nonce 17 is now settled, so
  // isLatest holds for neither.
  await act(() => result.current.removePendingTransaction('0x12'));
  expect(latest()).toEqual([]);
});

// Forgetting a cancelled entry also drops the earlier ones with its nonce, so the payment can't go
// out after all. If the entry was merely refused, the earlier payment is the latest again, with
// its own bytes '0x02'.
test.each([
  ['cancelled and lost', true, undefined],
  ['refused', false, '0x02'],
])('a payment whose place was taken by one that was %s', async (_name, isCancelled, signedAgain) => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  const { addPendingTransaction } = result.current;
  const earlier = { ...signed('0x41'), serialized: '0x02' } as const;
  await act(() => addPendingTransaction(earlier));
  await act(() => addPendingTransaction({ ...earlier, txHash: '0x42', serialized: '0x03', isCancelled }));
  await act(() => forgetPendingTransaction('0x42'));
  const sender = { address: earlier.address, chainId: base.id };
  expect(findListedTransaction(sender, earlier.nonce)?.signed).toBe(signedAgain);
});

test('a transaction is listed although the storage is full, and stored once there is room', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  const { addPendingTransaction, removePendingTransaction } = result.current;
  const listed = () => result.current.pendingTransactions.map(({ txHash }) => txHash);
  await act(() => addPendingTransaction(signed('0x11')));
  const { set } = storage;
  // Acts as a full storage: a write that is longer than the present text is silently dropped.
  // writeEntries notices by reading the text back.
  const write = jest.spyOn(storage, 'set').mockImplementation((key, value) => {
    if (String(value).length <= (storage.getString(key) ?? '').length) set(key, value);
  });
  // Neither fits beside 0x11, so both are kept in memory and listed from there.
  for (const hash of ['0x12', '0x13']) await act(() => addPendingTransaction(signed(hash)));
  expect(listed()).toEqual(['0x11', '0x12', '0x13']);
  // Marking the stored 0x11 as settled makes its text longer, which doesn't fit, so it is
  // forgotten instead. 0x12 is in memory only and can be marked there.
  for (const hash of ['0x11', '0x12']) await act(() => removePendingTransaction(hash));
  expect(listed()).toEqual(['0x13']);
  write.mockRestore();
  // The next write that fits stores the entries from memory too and empties that memory, which
  // afterEach doesn't clear.
  await act(() => addPendingTransaction(signed('0x14')));
  expect(storage.getString(pendingTransactionsKey)).toContain('0x13');
  expect(listed()).toEqual(['0x13', '0x14']);
});

test('a settled transaction leaves the list although the storage is full', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  await act(() => result.current.addPendingTransaction(signed('0x21')));
  // Only the first write is lost. The second attempt, with just the entries that were stored
  // before, goes through and carries the settled 0x21.
  const write = jest.spyOn(storage, 'set').mockImplementationOnce(() => {});
  await act(() => result.current.removePendingTransaction('0x21'));
  write.mockRestore();
  expect(result.current.pendingTransactions).toEqual([]);
});

/**
 * No client can be had from these, yet replaceTransaction has to resolve, as both tests below
 * await it.
 */
const fail = () => Promise.reject(new Error('Offline'));
const offline = { getPublicClient: fail, createWalletClient: fail, estimateGas: async () => ({}) };

test('a payment of hours ago is wanted as soon as it is sped up, so nobody calls it unsent', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  const payment = { ...signed('0x32'), serialized: '0x02' } as const;
  // The entry gets timestamp 0, far beyond the hour that a payment may wait.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  await act(() => result.current.addPendingTransaction(payment));
  clock.mockRestore();
  const isWanted = () =>
    findListedTransaction({ address: payment.address, chainId: base.id }, payment.nonce)?.isWanted;
  expect(isWanted()).toBe(false);
  // isWanted depends on the timestamp, so the speed-up has to renew it even though the network
  // can't be reached.
  await act(() => replaceTransaction({ ...result.current, ...offline }, payment.txHash, 'speed up'));
  expect(isWanted()).toBe(true);
});

test('a cancelled payment does not go out again although the storage is full', async () => {
  const { result } = await renderWithApi(useWalletPendingTransactions, {});
  // A hundred bytes make the stored entry long, which leaves room under the limit below for one
  // without them.
  const payment = { ...signed('0x31'), serialized: `0x${'02'.repeat(100)}` } as const;
  await act(() => result.current.addPendingTransaction(payment));
  const sender = { address: payment.address, chainId: base.id };
  expect(findListedTransaction(sender, payment.nonce)?.isPayment).toBe(true);

  const { set } = storage;
  const write = jest.spyOn(storage, 'set').mockImplementation((key, value) => {
    if (String(value).length <= (storage.getString(key) ?? '').length) set(key, value);
  });
  await act(() => replaceTransaction({ ...result.current, ...offline }, payment.txHash, 'cancel'));
  write.mockRestore();
  // Nothing is offered for sending again if the entry is marked as cancelled, has lost its bytes
  // or is gone.
  expect(findListedTransaction(sender, payment.nonce)).toBeUndefined();
});
