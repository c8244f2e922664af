import { SharedAmpEvent } from '@/analytics/events';
import { trackError } from '@/errors/trackError';
import { monitoring } from '@/platform/monitoring';
import type { EthereumProvider, RequestArguments } from '@/wallet/adapter';
import { isChainRead } from '@/wallet/methods';
import { errorCodeOf, isUserRejection } from '@/wallet/providerErrors';
import type { Turns } from './turns';

export type WalletAccess = {
  provider: EthereumProvider | undefined;
  /** Reads from Base; it holds no account. */
  readChain: EthereumProvider['request'];
  domain: string;
  turns: Turns;
  /** Tracks an event with the mini app's properties. */
  track: (event: string, properties: { method: string }) => void;
};

const transaction = {
  request: SharedAmpEvent.RequestFrameEthTransaction,
  confirm: SharedAmpEvent.ConfirmFrameEthTransaction,
};
const signature = {
  request: SharedAmpEvent.RequestFrameEthSignature,
  confirm: SharedAmpEvent.ConfirmFrameEthSignature,
};

const eventsByMethod = new Map<string, { request: string; confirm: string }>([
  ['eth_signTransaction', transaction],
  ['eth_sendTransaction', transaction],
  ['personal_sign', signature],
  ['eth_signTypedData_v4', signature],
]);

const accountMethods = ['eth_chainId', 'eth_accounts', 'eth_requestAccounts', 'wallet_switchEthereumChain'];

const mayAskUser = (method: string) => method !== 'eth_chainId' && method !== 'eth_accounts';

const askWallet = async (
  provider: EthereumProvider,
  { track, turns }: WalletAccess,
  request: RequestArguments,
) => {
  const { method } = request;
  if (isChainRead(method)) return turns.read(() => provider.request(request));
  if (mayAskUser(method)) await turns.awaitPagesTurn();
  const events = eventsByMethod.get(method);
  if (events) track(events.request, { method });
  const result = await provider.request(request).catch(error => {
    if (isUserRejection(error)) turns.giveUserATurn();
    throw error;
  });
  if (events) track(events.confirm, { method });
  return result;
};

/** The first form of wallet requests: whatever isn't about the account is read from Base. */
export const requestWalletOrChain = async (access: WalletAccess, request: RequestArguments) => {
  const { method, params } = request;
  monitoring.addAction(`ethprovider:${method}`, { parameters: params });
  if (!access.provider) throw new Error('No provider');
  return eventsByMethod.has(method) || accountMethods.includes(method)
    ? askWallet(access.provider, access, request)
    : access.turns.read(() => access.readChain(request));
};

/** The second form: a provider that passes everything to the wallet. */
export const buildWalletProvider = (access: WalletAccess): EthereumProvider | undefined => {
  const { provider, domain } = access;
  if (!provider) return undefined;
  return {
    on: (event, listener) => provider.on(event, listener),
    removeListener: (event, listener) => provider.removeListener(event, listener),
    request: request => {
      monitoring.addAction('frame:eth_provider:request', { ...request, domain });
      return askWallet(provider, access, request).catch(error => {
        if (errorCodeOf(error) === undefined) trackError(error);
        throw error;
      });
    },
  };
};
