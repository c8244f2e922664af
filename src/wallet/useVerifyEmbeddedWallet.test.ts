/*
 * Runs the hook against stubbed API responses and counts the PUT requests it makes. The account,
 * wallet and chain modules are replaced, so a fresh random key stands in for the embedded wallet
 * and signs locally. The cases cover an address found late in a paged list, one that is missing,
 * and a list that fails to load.
 */
import { generatePrivateKey, privateKeyToAccount } from 'viem/accounts';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useVerifyEmbeddedWallet } from './useVerifyEmbeddedWallet';

const mockWallet = privateKeyToAccount(generatePrivateKey());
jest.mock('@/account/signedIn', () => ({ useCurrentUser_UNSAFE: () => ({ zun: 1 }) }));
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ signMessage: async () => '0x' }) }));
jest.mock('./embedded/EmbeddedWallet', () => ({
  // Jest lifts this factory above the constants, so mockWallet may be read only inside the hook,
  // once it is set.
  useEmbeddedWallet: () => ({ address: mockWallet.address, createWalletClient: async () => mockWallet }),
}));
jest.mock('./rpc/EthereumRpc', () => ({
  useEthereumRpc: () => ({
    getPublicClient: async () => ({ getBlock: async () => ({ hash: `0x${'ab'.repeat(32)}` }) }),
  }),
}));

/**
 * Decimal digits are valid hex too, so 14 becomes 38 zeros followed by 14, a full 40 digits.
 */
const addressOf = (index: number) => `0x${String(index).padStart(40, '0')}`;

test.each([
  ['on the second page, in another case', 0, mockWallet.address.toLowerCase()],
  ['nowhere', 1, addressOf(15)],
])('verifying a wallet that is listed %s sends %d claims', async (_, claims, last) => {
  const pages = [
    {
      result: { verifications: Array.from({ length: 15 }, (_, index) => ({ address: addressOf(index) })) },
      next: { cursor: 'second' },
    },
    { result: { verifications: [{ address: last }] } },
  ];
  // Each GET takes the next page, so the order of requests decides what is returned.
  const responses: StubResponses = {
    'GET /v2/verifications': () => ({ body: pages.shift() }),
    'PUT /v2/verifications': {},
  };
  const { result, requests } = await renderWithApi(useVerifyEmbeddedWallet, responses);
  await result.current();
  expect(requests.filter(request => request.startsWith('PUT'))).toHaveLength(claims);
});

test('a wallet is not verified again when the list cannot be read', async () => {
  const { result, requests } = await renderWithApi(useVerifyEmbeddedWallet, {
    'GET /v2/verifications': { status: 400 },
  });
  await expect(result.current()).rejects.toMatchObject({ status: 400 });
  expect(requests.filter(request => request.startsWith('PUT'))).toEqual([]);
});
