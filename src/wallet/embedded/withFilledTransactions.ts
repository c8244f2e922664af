import type { RequestArguments } from '@/wallet/adapter';
import type { ServiceProvider } from './service';

/** Unless it is called a legacy one, the vendor's kit drops a transaction's gas price and sets fees of its own. */
const withType = ({ params }: RequestArguments) => {
  const [transaction] = params as [{ gasPrice?: string }];
  return transaction.gasPrice ? { ...transaction, type: '0x0' } : transaction;
};

/** The kit signs a transaction as it is: only its own send fills in what is missing, and that can lose the hash. */
export const withFilledTransactions = (provider: ServiceProvider): ServiceProvider => ({
  request: async args => {
    if (args.method !== 'eth_signTransaction') return provider.request(args);
    const filled = await provider.request({
      method: 'eth_populateTransactionRequest',
      params: [withType(args)],
    });
    return provider.request({ method: 'eth_signTransaction', params: [filled] });
  },
});
