import type { Hex } from 'viem';
import { toQuantity } from '@/wallet/hex';
import type { ServiceProvider } from './service';

/** The vendor's kit estimates a call by its `data` only, and answers with a big integer, which no page can be sent. */
export const withHexEstimates = (provider: ServiceProvider): ServiceProvider => ({
  request: async args => {
    if (args.method !== 'eth_estimateGas') return provider.request(args);
    const [call] = (args.params ?? []) as [{ data?: Hex; input?: Hex }?];
    const params = [{ ...call, data: call?.data ?? call?.input }];
    return toQuantity((await provider.request({ ...args, params })) as bigint);
  },
});
