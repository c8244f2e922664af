import { isHex } from './hex';
import { invalidParamsError } from './providerErrors';

const chainReads = new Set([
  'eth_blockNumber',
  'eth_call',
  'eth_estimateGas',
  'eth_feeHistory',
  'eth_gasPrice',
  'eth_getBalance',
  'eth_getBlockByHash',
  'eth_getBlockByNumber',
  'eth_getBlockReceipts',
  'eth_getBlockTransactionCountByHash',
  'eth_getBlockTransactionCountByNumber',
  'eth_getCode',
  'eth_getLogs',
  'eth_getProof',
  'eth_getStorageAt',
  'eth_getTransactionByBlockHashAndIndex',
  'eth_getTransactionByBlockNumberAndIndex',
  'eth_getTransactionByHash',
  'eth_getTransactionCount',
  'eth_getTransactionReceipt',
  'eth_maxPriorityFeePerGas',
  'net_version',
]);

/** Whether a JSON-RPC method only reads from the chain. */
export const isChainRead = (method: string) => chainReads.has(method);

/** Reads a chain id that is written as a number, or as decimal or hex text. */
export const readChainId = (value: unknown) => {
  const isNumeric =
    typeof value === 'number' || isHex(value) || (typeof value === 'string' && /^\d+$/.test(value));
  const chainId = isNumeric ? Number(value) : Number.NaN;
  if (!Number.isSafeInteger(chainId) || chainId <= 0) throw invalidParamsError('Invalid chain ID');
  return chainId;
};

/** The chain that "wallet_switchEthereumChain" asks for. */
export const readSwitchTarget = (params: unknown) =>
  readChainId(Array.isArray(params) ? params[0]?.chainId : undefined);
