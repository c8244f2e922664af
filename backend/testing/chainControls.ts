import {
  type Address,
  createPublicClient,
  createWalletClient,
  custom,
  defineChain,
  erc20Abi,
  http,
  publicActions,
} from 'viem';
import { privateKeyToAccount } from 'viem/accounts';
import { keyOf } from '../signIn/seededKeys';
import { base } from '../wallet/assets';
import { localWalletKey, recoveryKeyResource } from '../wallet/wallets';
import { backendClient, signedIn } from './backendClient';

/** A token's address, or the chain's own coin if left out; on Base, unless another chain is given. */
type Where = { token?: Address; chainId?: number };

/** Reads and drives a backend's chains. */
export const chainControls = (url: string) => {
  const send = async (path: string, body: object = {}) => {
    const response = await backendClient(url).send('POST', `/__test/${path}`, body);
    if (response.status >= 400) throw new Error(`${path} failed: ${JSON.stringify(response.body)}`);
    return response.body;
  };

  /** Talks to the node itself, so it is neither recorded nor subject to the switchboard's rules. */
  const reader = (chainId = base) =>
    createPublicClient({
      pollingInterval: 50,
      transport: custom({ request: async call => (await send('chains/rpc', { chainId, ...call })).result }),
    });

  return {
    reader,

    /** The address of a person's wallet, in lower case. Throws if none is registered. */
    addressOf: async (username: string): Promise<Address> => {
      const { address } = await send('wallet-address', { username });
      if (!address) throw new Error(`${username} has no wallet`);
      return address;
    },

    balanceOf: (holder: Address, { token, chainId }: Where = {}) =>
      token
        ? reader(chainId).readContract({
            address: token,
            abi: erc20Abi,
            functionName: 'balanceOf',
            args: [holder],
          })
        : reader(chainId).getBalance({ address: holder }),

    /** Adds to a balance, or takes from it, without a transaction. */
    give: (to: Address, units: bigint, { token, chainId = base }: Where = {}) =>
      send('chains/give', { to, token, chainId, units: String(units) }),

    /** No chain makes a block until `release`. */
    hold: () => send('chains/hold'),

    /** Mines what has waited. With `originalsWin`, cancellations and speed-ups have come too late. */
    release: (options: { originalsWin?: boolean } = {}) => send('chains/release', options),

    /** The next transaction that is sent reverts when it is mined. */
    revertNext: () => send('chains/revert-next'),

    /** The nodes that have been started. */
    running: async (): Promise<{ id: number; pid: number }[]> =>
      (await backendClient(url).send('GET', '/__test/chains')).body,

    /** A seeded person's wallet, which sends and reads through the proxy as the app does. */
    walletOf: async (username: string, chainId = base) => {
      const { call, bearer } = await signedIn(url, keyOf(username));
      const { result } = await call('walletResource', { name: recoveryKeyResource });
      const chain = defineChain({
        id: chainId,
        name: `Chain ${chainId}`,
        nativeCurrency: { name: 'Ether', symbol: 'ETH', decimals: 18 },
        rpcUrls: { default: { http: [`${url}/${chainId}/eth-rpc`] } },
      });
      return createWalletClient({
        account: privateKeyToAccount(localWalletKey(result.resource.value ?? '')),
        chain,
        pollingInterval: 50,
        transport: http(undefined, {
          retryCount: 0,
          timeout: 0,
          fetchOptions: { headers: { authorization: `Bearer ${bearer}` } },
        }),
      }).extend(publicActions);
    },
  };
};
