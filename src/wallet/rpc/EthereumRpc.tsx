/*
 * Builds the RPC operations with the current token's secret, or with undefined while there is no
 * token, and offers them through a context.
 */
import { useAuthToken } from '@/account/AuthToken';
import { createStateContext } from '@/utilities/createStateContext';
import { createEthereumRpc, type EthereumRpc } from './createEthereumRpc';

const useRpcOfToken = () => {
  const secret = useAuthToken().authToken?.secret;
  return createEthereumRpc(secret);
};

/**
 * Throws only once the operation is called, so the fallbacks below can be created at load.
 */
const unavailable = (operation: string) => (): never => {
  throw new Error(`${operation} not available outside of EthereumRpcProvider`);
};

export const [EthereumRpcProvider, useEthereumRpc] = createStateContext<EthereumRpc>(useRpcOfToken, {
  getTransport: unavailable('getTransport'),
  getPublicClient: unavailable('getPublicClient'),
  getBaseReader: unavailable('getBaseReader'),
  getL2PublicClient: unavailable('getL2PublicClient'),
});
