/*
 * Lets the app and the pages it shows use an outside wallet app through one protocol client. The
 * app's own sends and signatures go through runGuarded, while provider requests go from request
 * through handle to route; either way a lost session gets one new connect and one more try. Both
 * share a client that is opened on first use, a pending connect, and a store with the config,
 * address and chain. A wallet has to be chosen with initialize first, or opening the client fails.
 * The current chain is kept here and sent along with requests instead of being read from the
 * wallet app.
 */
import type { Address, Chain, Hex, RpcTransactionRequest } from 'viem';
import { MobileAmpEvent } from '@/analytics/events';
import { trackEvent } from '@/analytics/useAnalytics';
import { logErrorInDevOnly, logInDevOnly } from '@/errors/devLog';
import { removeFormerLeftover } from '@/storage/leftovers';
import { createStore } from '@/utilities/store';
import type {
  EthereumProvider,
  OutsideWalletConfig,
  RequestArguments,
  TypedData,
  WalletAdapter,
  WalletConfig,
} from '@/wallet/adapter';
import { isOutsideWalletType } from '@/wallet/configs';
import { createEmitter, providerEvents } from '@/wallet/emitter';
import { assertHex, toQuantity } from '@/wallet/hex';
import { readChainId, readSwitchTarget } from '@/wallet/methods';
import {
  errorCodeOf,
  invalidParamsError,
  ProviderErrorCode,
  userRejectedError,
} from '@/wallet/providerErrors';
import { readRequest } from '@/wallet/review/readRequest';
import { toMessageBytes } from '@/wallet/review/signInMessage';
import { loadClients } from '@/wallet/rpc/createEthereumRpc';
import { failureOf, isSessionLost, parseResult, unlessAbandoned, walletError } from './answers';
import { addChainRequest, knowsNetwork, publicRpcUrlOf, rememberNetwork } from './networks';
import {
  type ActionResult,
  callbackUrl,
  type ProtocolClient,
  type ProtocolSettings,
  type WalletAction,
} from './protocol';

/**
 * Both functions are passed in, so the adapter doesn't import the kit itself and a test can hand
 * it fakes.
 */
type Platform = {
  openProtocolClient: (settings: ProtocolSettings) => Promise<ProtocolClient>;
  isWalletAppInstalled: (protocol: string) => Promise<boolean>;
};

/**
 * config is missing until initialize, and address while no account is connected. chainId is kept
 * in hex, as eth_chainId returns it.
 */
type State = { config?: OutsideWalletConfig; address?: Address; chainId: Hex };

/**
 * Methods that go to the protocol's provider as they are. What is neither here nor a case of its
 * own in route is read from the current chain's public RPC instead, eth_getBalance for example.
 */
const protocolMethods = new Set([
  'eth_signTransaction',
  'eth_accounts',
  'eth_coinbase',
  'wallet_addEthereumChain',
  'wallet_watchAsset',
]);

const action = (method: string, params: object): WalletAction => ({ method, params, optional: false });

/**
 * Throws for what only the app itself may have signed. The wallet app can't warn of it: to that, each request comes from
 * this app, and a sign-in to its site looks like its own.
 */
const checkSignature = (args: RequestArguments): RequestArguments => {
  // Called only because it throws; what it returns isn't needed.
  readRequest(args);
  if (args.method !== 'personal_sign') return args;
  // The protocol's client takes a text of hex digits for bytes, also without "0x".
  const [message, ...rest] = args.params as [string];
  return { ...args, params: [toMessageBytes(message), ...rest] };
};

/**
 * A missing answer, or a result of 'null', gives no signature and so becomes a failure. Its reason
 * is 'user_rejected' only for code 4001.
 */
const toSignature = (answer: ActionResult | undefined) => {
  const signature = parseResult(answer);
  return signature ? { success: true as const, signature } : failureOf(answer);
};

const readFromChain = async (chainId: number, args: RequestArguments) => {
  const transport = (await loadClients()).createTransport({ url: publicRpcUrlOf(chainId), headers: {} });
  return transport({}).request(args);
};

/** An outside wallet app, reached over the Mobile Wallet Protocol. The wallet app reviews requests itself. */
export const createOutsideWallet = ({ openProtocolClient, isWalletAppInstalled }: Platform) => {
  const state = createStore<State>({ chainId: '0x1' });
  const { emit, ...events } = createEmitter();
  // Shared by everyone who needs the client, so it is opened once. A failed open or another config
  // clears it, and the next getClient starts over.
  let opening: Promise<ProtocolClient> | undefined;
  // Set only while a connect is under way. Callers that come meanwhile wait for the same answer
  // instead of opening the wallet app again.
  let connecting: Promise<Address> | undefined;

  const track = (name: string, properties?: object) =>
    trackEvent(MobileAmpEvent.CoinbaseWalletEvent, {
      name: state.get().config?.name,
      action: name,
      ...properties,
    });

  const requireConfig = () => {
    const { config } = state.get();
    if (!config) throw new Error('No wallet has been chosen');
    return config;
  };

  const currentChain = () => Number(state.get().chainId);

  // The store changes before the event goes out, so a listener that asks for the chain gets the
  // new one. The event is sent even if the chain stays the same.
  const makeCurrent = (chainId: number) => {
    state.update({ chainId: toQuantity(chainId) });
    emit('chainChanged', toQuantity(chainId));
  };

  const follow = (client: ProtocolClient) => {
    const { provider } = client;
    // The client may already hold a session from an earlier launch, and no event need announce
    // that, so its values are copied once up front.
    state.update({ address: provider.selectedAddress as Address, chainId: toQuantity(provider.chainId) });
    provider.on('connect', event => makeCurrent(Number((event as { chainId: string }).chainId)));
    provider.on('disconnect', () => state.update({ address: undefined }));
    // An empty list leaves the address undefined, the same as a disconnect.
    provider.on('accountsChanged', accounts => state.update({ address: (accounts as Address[])[0] }));
    // The current chain is the adapter's own: it travels with each request.
    for (const event of providerEvents) {
      if (event !== 'chainChanged') provider.on(event, payload => emit(event, payload));
    }
    return client;
  };

  const open = async ({ name, hostUrl, hostPackageName }: OutsideWalletConfig) => {
    const client = await openProtocolClient({ name, callbackUrl, hostUrl, hostPackageName });
    // The next account must connect a wallet of its own.
    removeFormerLeftover('outside-wallet', () => client.provider.disconnect());
    return follow(client);
  };

  const getClient = async () => {
    opening ??= open(requireConfig()).catch(error => {
      opening = undefined;
      throw error;
    });
    return opening;
  };

  const requestAccount = async () => {
    track('connectWallet_start');
    try {
      const { provider } = await getClient();
      // Without this limit, a user who comes back from the wallet app without answering would
      // leave the connect pending, and each later one would wait for it.
      const accounts = await unlessAbandoned(provider.request({ method: 'eth_requestAccounts' }));
      const address = assertHex((accounts as unknown[])[0]);
      track('connectWallet_success', { address });
      state.update({ address });
      return address;
    } catch (error) {
      track('connectWallet_error', { error: String(error) });
      throw error;
    }
  };

  const connect = () => {
    // Cleared after a success too, so a later connect asks the wallet app again. Callers content
    // with the present account use resolveAccount.
    connecting ??= requestAccount().finally(() => {
      connecting = undefined;
    });
    return connecting;
  };

  // An address alone isn't enough: the provider must also report that it is connected. Otherwise
  // the user is asked to connect.
  const resolveAccount = async () => {
    const { connected, selectedAddress } = (await getClient()).provider;
    return connected && selectedAddress ? assertHex(selectedAddress) : connect();
  };

  // Opens the client if need be, since a session from an earlier launch can be ended only through
  // it. The address is cleared by the 'disconnect' event. Does nothing before a wallet is chosen.
  const disconnect = async () => {
    if (state.get().config) (await getClient()).provider.disconnect();
  };

  const checkIfInstalled = async () => {
    const { config } = state.get();
    return !!config && isWalletAppInstalled(config.protocol);
  };

  // Checks for the wallet app before the client is opened. The operation may run twice, from its
  // start, so it must bear repeating; an error of the second run goes to the caller.
  const runGuarded = async <Result>(
    operation: (client: ProtocolClient, address: Address) => Promise<Result>,
  ) => {
    if (!(await checkIfInstalled())) return 'wallet-not-installed' as const;
    const client = await getClient();
    try {
      return await operation(client, await resolveAccount());
    } catch (error) {
      logErrorInDevOnly('[MwpProvider] request error:', error);
      if (!isSessionLost(error)) throw error;
      // Uses connect, because resolveAccount would return the old address if the provider still
      // counts as connected.
      return operation(client, await connect());
    }
  };

  /** The wallet app isn't asked to switch here: the chain travels with the request that follows. */
  const prepareChain = async (chainId: number) => {
    const { type } = requireConfig();
    // Called only to throw for a chain without a public RPC, before the wallet app is opened for
    // it.
    publicRpcUrlOf(chainId);
    if (!knowsNetwork(type, chainId)) {
      await (await getClient()).provider.request(addChainRequest(chainId));
      // Stored only once the request has succeeded. After a refusal the chain stays unknown, and
      // the next use asks again.
      rememberNetwork(type, chainId);
    }
    makeCurrent(chainId);
  };

  const sendForProvider = async ({ makeRequest, provider }: ProtocolClient, params: unknown) => {
    const transaction: (RpcTransactionRequest & { chainId?: string }) | undefined = Array.isArray(params)
      ? params[0]
      : undefined;
    if (!transaction) throw invalidParamsError('Expected a transaction');
    const { chainId = state.get().chainId } = transaction;
    // Renames the fields of a JSON-RPC transaction to the protocol's. A missing value is sent as
    // '0x0'; the other fields stay undefined when the page leaves them out.
    const fields = {
      fromAddress: transaction.from,
      toAddress: transaction.to,
      weiValue: transaction.value ?? '0x0',
      data: transaction.data,
      gasPriceInWei: transaction.gasPrice,
      maxFeePerGas: transaction.maxFeePerGas,
      gasLimit: transaction.gas,
      maxPriorityFeePerGas: transaction.maxPriorityFeePerGas,
      chainId,
    };
    const address = provider.selectedAddress ?? (await connect());
    const account = { chain: chainId, networkId: currentChain(), address };
    const [answer] = await makeRequest([action('eth_sendTransaction', fields)], account);
    const hash = parseResult(answer);
    if (hash) return hash;
    // Any other failure is thrown with its message alone, and walletError then judges it by its
    // words: "User DENIED it" still ends as a refusal. No message at all ends as code 1000.
    throw answer?.errorCode === ProviderErrorCode.UserRejected
      ? userRejectedError()
      : new Error(answer?.errorMessage ?? '');
  };

  const route = async (args: RequestArguments) => {
    // Awaited for every method, even eth_chainId, because follow takes the starting chain from the
    // client.
    const client = await getClient();
    switch (args.method) {
      case 'eth_requestAccounts':
        return [await resolveAccount()];
      case 'eth_chainId':
        return state.get().chainId;
      case 'wallet_switchEthereumChain':
        await prepareChain(readSwitchTarget(args.params));
        // A successful switch is answered with null, as wallets do.
        return null;
      case 'eth_sendTransaction':
        return sendForProvider(client, args.params);
      case 'personal_sign':
      case 'eth_signTypedData_v4':
        return client.provider.request(checkSignature(args));
      default:
        return protocolMethods.has(args.method)
          ? client.provider.request(args)
          : readFromChain(currentChain(), args);
    }
  };

  const handle = (args: RequestArguments) =>
    route(args).catch(error => {
      logErrorInDevOnly('[MwpProvider] handleRequest error:', error);
      throw walletError(error);
    });

  const request = async (args: RequestArguments) => {
    logInDevOnly('[mwp:request]', args.method);
    try {
      return await handle(args);
    } catch (error) {
      // walletError gives this code to a lost or expired session and to a missing authorization.
      // Everything else, a refusal included, goes straight to the page.
      if (errorCodeOf(error) !== ProviderErrorCode.Disconnected) throw error;
    }
    try {
      await connect();
    } catch (error) {
      // Drops what is left of the session, so that the next request doesn't build on it. The page
      // gets the error of the connect.
      await disconnect();
      throw error;
    }
    // Outside the try blocks, so a second lost session reaches the page instead of starting a
    // loop.
    return handle(args);
  };

  const provider: EthereumProvider = { ...events, request };

  const sendTransaction: WalletAdapter['sendTransaction'] = async transaction => {
    track('sendTransaction_start');
    try {
      return await runGuarded(async ({ makeRequest }, address) => {
        const networkId = readChainId(transaction.chainId ?? currentChain());
        // Must come before the send, since the wallet app may not know the chain yet.
        await prepareChain(networkId);
        const send = action('eth_sendTransaction', { fromAddress: address, ...transaction });
        const [answer] = await makeRequest([send], { chain: 'eth', networkId, address });
        const transactionHash = parseResult(answer);
        if (transactionHash) {
          track('sendTransaction_success');
          return { success: true as const, transactionHash };
        }
        const failure = failureOf(answer);
        // A refusal is the user's choice and isn't tracked as a failed send.
        if (failure.errorReason === 'unknown') {
          track('sendTransaction_failed', { error: `${answer?.errorCode}: ${answer?.errorMessage}` });
        }
        return failure;
      });
    } catch (error) {
      track('sendTransaction_error', { error: String(error) });
      throw error;
    }
  };

  const operations = {
    provider,
    connect,
    disconnect,
    checkIfInstalled,
    sendTransaction,

    initialize: (config: WalletConfig) => {
      if (config.type === 'brimlark' || !isOutsideWalletType(config.type))
        throw new Error('Invalid wallet type');
      // Compares the objects themselves and has to come before the update. The same config keeps
      // the open client; another one makes the next getClient open its own.
      if (config !== state.get().config) opening = undefined;
      state.update({ config });
    },

    signTypedDataV4: (chainId: number, typedData: TypedData) =>
      runGuarded(async ({ makeRequest }, address) => {
        // Needed only for its throw, before a chain is added or anything is sent to be signed.
        checkSignature({ method: 'eth_signTypedData_v4', params: [address, typedData] });
        await prepareChain(chainId);
        const actions = [
          action('wallet_switchEthereumChain', { chainId: String(chainId) }),
          action('eth_signTypedData_v4', { address, typedDataJson: JSON.stringify(typedData) }),
        ];
        // The batch is answered in order: index 0 is the chain switch, index 1 the signature.
        return toSignature((await makeRequest(actions, { chain: 'eth', networkId: chainId, address }))[1]);
      }),

    personalSign: (message: string) =>
      runGuarded(async ({ makeRequest }, address) =>
        toSignature((await makeRequest([action('personal_sign', { message, address })]))[0]),
      ),

    createWalletClient: async (chain: Chain) => {
      // The client is given request, so what it sends gets the same routing and second try as a
      // page's requests.
      const client = (await loadClients()).createProviderClient(chain, await resolveAccount(), request);
      // Ends up in prepareChain, so the wallet app has been told of the chain before the caller
      // gets the client.
      await client.switchChain({ id: chain.id });
      return client;
    },
  };

  /** `restoreSession` loads the client, which knows the address that an earlier launch connected. */
  return { state, operations, restoreSession: getClient };
};
