import { act } from '@testing-library/react-native';
import { clearAccountRecords } from '@/storage/accountRecords';
import { pendingTransactionsKey, storage } from '@/storage/syncStorage';
import { renderWithApi } from '@/testing/renderWithApi';
import { base } from './chains';
import { useWalletPendingTransactions } from './pendingTransactions';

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
  const { addPendingTransaction, removePendingTransaction } = result.current;
  const listed = () => result.current.pendingTransactions.map(({ txHash }) => txHash);
  for (const hash of ['0x01', '0x02', '0x02']) await act(() => addPendingTransaction(signed(hash)));
  const undo = await act(() => addPendingTransaction(signed('0x03')));
  expect(listed()).toEqual(['0x01', '0x02', '0x03']);

  await act(() => removePendingTransaction('0x01'));
  await act(async () => undo());
  expect(listed()).toEqual(['0x02']);

  const restarted = await renderWithApi(useWalletPendingTransactions, {});
  expect(restarted.result.current.pendingTransactions).toMatchObject([
    { chain: base, nonce: 2, request: { value: 10n ** 20n } },
  ]);
  expect(storage.getString(pendingTransactionsKey)).not.toContain('rpcUrls');
  expect(result.current.getPendingTransaction('0x01')).toBeUndefined();

  // As in another browser tab.
  await act(() => restarted.result.current.addPendingTransaction(signed('0x04')));
  await act(() => addPendingTransaction(signed('0x05')));
  expect(listed()).toEqual(['0x02', '0x04', '0x05']);
  await act(clearAccountRecords);
  expect(listed()).toEqual([]);
});
