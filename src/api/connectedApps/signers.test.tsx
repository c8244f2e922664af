import { renderWithApi } from '@/testing/renderWithApi';
import { usePayZintsAndDisconnectApp, useRemoveSigner } from './signers';

test('a removal is neither paid for nor sent again once an earlier one has been answered', async () => {
  const { result, requests } = await renderWithApi(
    () => ({ pay: usePayZintsAndDisconnectApp(), remove: useRemoveSigner() }),
    { 'PUT /v2/pay-zints-and-disconnect-app': { body: { result: { keyTransactionId: 'first' } } } },
  );
  const removal = { publicKey: '0x1', deadline: 1, signature: '0x2' };
  const payment = { ...removal, zintsOfferingToken: 'fifty' };
  const first = await result.current.pay(payment);
  expect(await result.current.pay(payment)).toEqual(first);
  expect(await result.current.remove(removal)).toEqual(first);
  expect(requests).toHaveLength(1);
});
