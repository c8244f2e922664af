import type { L2ReadClient } from '@/wallet/rpc/clients';
import { readToken } from './useTokens';

test.each([
  [6, { symbol: 'USDC', decimals: 6 }],
  [10 ** 12, undefined],
])('a token that claims %d decimals is read as %j', async (decimals, token) => {
  const answers: Record<string, unknown> = { symbol: 'USDC', decimals };
  const client = {
    readContract: async ({ functionName }: { functionName: string }) => answers[functionName],
  };
  const reading = readToken(client as unknown as L2ReadClient, '0x1', 8453);
  expect(await reading.catch(() => undefined)).toEqual(token);
});
