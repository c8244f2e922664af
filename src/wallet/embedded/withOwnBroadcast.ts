import type { RequestArguments } from '@/wallet/adapter';
import { assertHex } from '@/wallet/hex';
import { broadcast } from './broadcast';
import type { ServiceProvider } from './service';

/** Unless it is called a legacy one, the vendor's kit drops a transaction's gas price and sets fees of its own. */
const withType = ({ params }: RequestArguments) => {
  const [transaction] = params as [{ gasPrice?: string }];
  return transaction.gasPrice ? { ...transaction, type: '0x0' } : transaction;
};

/** Takes the kit's three steps of sending one by one: its own send loses the hash when the last one fails. */
export const withOwnBroadcast = (provider: ServiceProvider): ServiceProvider => ({
  request: async args => {
    const isSend = args.method === 'eth_sendTransaction';
    if (!isSend && args.method !== 'eth_signTransaction') return provider.request(args);
    const filled = await provider.request({
      method: 'eth_populateTransactionRequest',
      params: [withType(args)],
    });
    const signed = await provider.request({ method: 'eth_signTransaction', params: [filled] });
    return isSend ? broadcast(next => provider.request(next), assertHex(signed)) : signed;
  },
});
