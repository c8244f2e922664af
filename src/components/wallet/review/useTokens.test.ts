/*
 * Checks token reading at two levels: `readToken` called directly with a stub client, and
 * `useTokens` run as a hook over a mocked RPC module. The mocked client chooses its behaviour by
 * address, so a token that hangs or throws can be tested beside one that answers.
 */
import { waitFor } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import type { L2ReadClient } from '@/wallet/rpc/clients';
import { useTokenFacts } from '@/wallet/rpc/tokenDecimals';
import { readToken, useTokens } from './useTokens';

const answers: Record<string, unknown> = { symbol: 'USDC', decimals: 6 };
const slow = '0x51' as const;
const old = '0x01d' as const;
const mockClient = {
  readContract: async ({ address, functionName }: { address: string; functionName: string }) => {
    if (address === slow) return new Promise(() => {});
    // Only `symbol` fails for this address; `decimals` still answers 6, which the last test
    // expects to see beside the given symbol.
    if (address === old && functionName === 'symbol') throw new Error('Not a text');
    return answers[functionName];
  },
};
// Jest moves this call above the imports. `mockClient` is read only when a client is asked for,
// after it has been initialised.
jest.mock('@/wallet/rpc/EthereumRpc', () => ({
  useEthereumRpc: () => ({ getL2PublicClient: async () => mockClient }),
}));

// In the second row 10 ** 12 decimals make `readToken` reject, which the test turns into
// undefined. In the third, the debt prefix is cut and 'BasWETH' remains.
test.each([
  [answers, answers],
  [{ ...answers, decimals: 10 ** 12 }, undefined],
  [
    { symbol: 'variableDebtBasWETH', decimals: 18 },
    { symbol: 'BasWETH', decimals: 18 },
  ],
])('a token that claims %j is read as %j', async (claims: Record<string, unknown>, token) => {
  const client = {
    readContract: async (call: { functionName: string }) => claims[call.functionName],
  };
  const reading = readToken(client as unknown as L2ReadClient, '0x1', 8453);
  expect(await reading.catch(() => undefined)).toEqual(token);
});

test('a token that a page has made slow keeps no other without its name', async () => {
  const effects = ([slow, '0xDC'] as const).map(token => ({ type: 'transfer', token, amount: 5n }) as const);
  const { result } = await renderWithApi(() => useTokens(effects, 8453), {});
  // The key is the lower-cased '0xDC'. `toEqual` ignores keys whose value is undefined, so the
  // token still loading does not break the match.
  await waitFor(() => expect(result.current).toEqual({ '0xdc': { symbol: 'USDC', decimals: 6 } }));
});

test('a token whose name only its owner knows stays unknown in a request', async () => {
  const effects = [{ type: 'transfer', token: old, amount: 5n } as const];
  const { result } = await renderWithApi(
    () => [useTokenFacts({ chain: 'base', address: old, symbol: 'OLD' }), useTokens(effects, 8453)],
    {},
  );
  await waitFor(() => expect(result.current).toEqual([{ symbol: 'OLD', decimals: 6 }, { [old]: null }]));
});
