import { sha256 } from '@noble/hashes/sha2';
import { bytesToHex } from '@noble/hashes/utils';
import { SharedAmpEvent } from '@/analytics/events';
import { runningPurchase } from '@/api/zints/withIdempotencyKey';
import { trackError } from '@/errors/trackError';
import { monitoring } from '@/platform/monitoring';
import { showAlert } from '@/platform/showAlert';
import type { EthereumProvider, RequestArguments } from '@/wallet/adapter';
import { handToWalletApp, isWithWalletApp } from '@/wallet/handToWalletApp';
import { isChainRead } from '@/wallet/methods';
import { errorCodeOf, isUserRejection, userRejectedError } from '@/wallet/providerErrors';
import { repeatTextOf } from '@/wallet/transactions/useRepeatText';
import { awaitPageReport } from '../bridge/usePageHandle';
import type { Pacing } from './pacing';

export type WalletAccess = {
  provider: EthereumProvider | undefined;
  /** Reads from Base; it holds no account. */
  readChain: EthereumProvider['request'];
  domain: string;
  origin: string;
  /** The wallet's address and chain. */
  account: (string | undefined)[];
  /** The wallet is another app. */
  isWalletApp: boolean;
  followPage: () => () => boolean;
  pacing: Pacing;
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

/** In milliseconds. Whoever asks for an equal payment later may well mean another one, as for a daily game. */
const longestMemory = 600_000;

const accountMethods = ['eth_chainId', 'eth_accounts', 'eth_requestAccounts', 'wallet_switchEthereumChain'];

const mayAskUser = (method: string) => method !== 'eth_chainId' && method !== 'eth_accounts';

/**
 * Without the fees, which a page may estimate anew each time. A hash, because it is stored, and a payment may contain much
 * data. Undefined for other requests.
 */
const paymentOf = ({ origin, account }: WalletAccess, { method, params }: RequestArguments) => {
  if (method !== 'eth_sendTransaction') return undefined;
  const { from, to, value, data, input, chainId } = Object(Array.isArray(params) ? params[0] : undefined);
  return bytesToHex(sha256(JSON.stringify([origin, account, chainId, from, to, value, data, input])));
};

const isWantedAgain = () =>
  new Promise<boolean>(resolve =>
    showAlert('Pay again?', repeatTextOf('payment'), [
      { text: 'Cancel', style: 'cancel', onPress: () => resolve(false) },
      { text: 'Continue', onPress: () => resolve(true) },
    ]),
  );

/** The phone may end this app while the wallet app pays, and whoever comes back by hand may leave the answer behind. */
const payInWalletApp = async (payment: string, pay: () => Promise<unknown>) => {
  if (isWithWalletApp(payment) && !(await isWantedAgain())) throw userRejectedError();
  const payAndWait = async () => {
    const hash = await pay();
    await awaitPageReport();
    return hash;
  };
  return handToWalletApp(payment, payAndWait);
};

const askWallet = async (provider: EthereumProvider, access: WalletAccess, request: RequestArguments) => {
  const { track, pacing } = access;
  const { method } = request;
  if (isChainRead(method)) return pacing.read(() => provider.request(request));
  const isPageThere = access.followPage();
  const payment = paymentOf(access, request);
  // The page was reloaded or ended before it heard of this payment, and would have it made twice.
  const unheard = payment ? runningPurchase<unknown>(payment, longestMemory) : undefined;
  const earlier = unheard?.find();
  if (earlier) {
    unheard?.forget();
    return earlier;
  }
  if (mayAskUser(method)) await pacing.awaitPauseEnd();
  const events = eventsByMethod.get(method);
  if (events) track(events.request, { method });
  const ask = () => provider.request(request);
  const answer = payment && access.isWalletApp ? payInWalletApp(payment, ask) : ask();
  const result = await answer.catch(error => {
    if (isUserRejection(error)) pacing.startPause();
    throw error;
  });
  if (!isPageThere()) unheard?.note(result);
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
    : access.pacing.read(() => access.readChain(request));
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
