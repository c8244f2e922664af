import type { ServiceProvider } from './service';

type Transaction = {
  gas?: string;
  gasPrice?: string;
  maxFeePerGas?: string;
  maxPriorityFeePerGas?: string;
};

/** Unless it is called a legacy one, the vendor's kit drops a transaction's gas price and sets fees of its own. */
const withType = (transaction: Transaction) =>
  transaction.gasPrice ? { ...transaction, type: '0x0' } : transaction;

/** The kit lets the node that fills in the rest change these too, and the fee would be another than was shown. */
const limitsOf = ({ gas: gasLimit, gasPrice, maxFeePerGas, maxPriorityFeePerGas }: Transaction) => {
  const limits = Object.entries({ gasLimit, gasPrice, maxFeePerGas, maxPriorityFeePerGas });
  return Object.fromEntries(limits.filter(([, limit]) => limit !== undefined));
};

/** The kit signs a transaction as it is: only its own send fills in what is missing, and that can lose the hash. */
export const withFilledTransactions = (provider: ServiceProvider): ServiceProvider => ({
  request: async args => {
    if (args.method !== 'eth_signTransaction') return provider.request(args);
    const [transaction] = args.params as [Transaction];
    const params = [withType(transaction)];
    const filled = (await provider.request({ method: 'eth_populateTransactionRequest', params })) as object;
    const complete = { ...filled, ...limitsOf(transaction) };
    return provider.request({ method: 'eth_signTransaction', params: [complete] });
  },
});
