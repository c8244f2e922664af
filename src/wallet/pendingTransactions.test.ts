import { act } from '@testing-library/react-native';
import { deserialize, serialize } from '@/api/cache/storedTexts';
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

test('a transaction has one entry until it is removed or undone, which survives the persisted cache', async () => {
  const { result, queryClient } = await renderWithApi(useWalletPendingTransactions, {});
  expect(result.current.pendingTransactions).toEqual([]);
  const { addPendingTransaction, removePendingTransaction } = result.current;
  const listed = () => result.current.pendingTransactions.map(({ txHash }) => txHash);
  for (const hash of ['0x01', '0x02', '0x02']) await act(() => addPendingTransaction(signed(hash)));
  const undo = await act(() => addPendingTransaction(signed('0x03')));
  expect(listed()).toEqual(['0x01', '0x02', '0x03']);

  await act(() => removePendingTransaction('0x01'));
  await act(async () => undo());
  expect(listed()).toEqual(['0x02']);
  const key = ['pending-transactions'];
  const stored = serialize(queryClient.getQueryData(key));
  await act(async () => queryClient.setQueryData(key, []));
  await act(async () => queryClient.setQueryData(key, deserialize(stored)));
  await act(() => queryClient.invalidateQueries());

  expect(stored).not.toContain('rpcUrls');
  expect(result.current.getPendingTransaction('0x01')).toBeUndefined();
  expect(result.current.getPendingTransaction('0x02')).toMatchObject({
    chain: base,
    nonce: 2,
    request: { value: 10n ** 20n },
  });
});
