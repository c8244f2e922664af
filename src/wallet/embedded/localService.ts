/*
 * Gives local builds a wallet service that signs by itself and asks nodes for the rest. A login
 * puts a user into the shared store. Creating the wallet then derives an account from the recovery
 * key and wraps it in a provider, which `getProvider` hands out until the next login or logout.
 * The provider answers account, chain and signing requests itself, and sends estimates and other
 * methods to a node of its current chain.
 */
import { keccak_256 } from '@noble/hashes/sha3';
import { bytesToHex } from '@noble/hashes/utils';
import type { Address, Hex, LocalAccount, RpcTransactionRequest, SendTransactionParameters } from 'viem';
import { privateKeyToAccount } from '@/account/signingCurve';
import { createStore } from '@/utilities/store';
import type { EthereumProvider } from '@/wallet/adapter';
import { base, WALLET_CHAINS } from '@/wallet/chains';
import { isHex, toQuantity } from '@/wallet/hex';
import { type EthereumRpc, loadClients } from '@/wallet/rpc/createEthereumRpc';
import { keyRecoveryMethod, type ServiceProvider, type ServiceState, type WalletService } from './service';

/**
 * Zero is kept, as only a missing quantity stays undefined: "0x5208" becomes 21000n and "0x0"
 * becomes 0n.
 */
const toInteger = (quantity: Hex | undefined) => (quantity === undefined ? undefined : BigInt(quantity));

const fromRpcTransaction = (transaction: RpcTransactionRequest) =>
  ({
    to: transaction.to,
    data: transaction.data,
    value: toInteger(transaction.value),
    gas: toInteger(transaction.gas),
    gasPrice: toInteger(transaction.gasPrice),
    maxFeePerGas: toInteger(transaction.maxFeePerGas),
    maxPriorityFeePerGas: toInteger(transaction.maxPriorityFeePerGas),
    nonce: transaction.nonce === undefined ? undefined : Number(transaction.nonce),
  }) as Omit<SendTransactionParameters, 'account' | 'chain'>;

/** Answers as the vendor's kit does: an estimate is a big integer, and the refusal of a chain has no code. */
const createLocalProvider = (account: LocalAccount, getRpc: () => EthereumRpc): ServiceProvider => {
  let chain = base;

  const switchTo = (chainId: Hex) => {
    const next = WALLET_CHAINS.find(({ id }) => id === Number(chainId));
    // Thrown before `chain` is assigned, so a refused switch leaves the provider on its former
    // chain.
    if (!next) throw new Error(`Unsupported chainId ${chainId}`);
    chain = next;
  };

  /** Like the vendor's wallet, it follows a chain that a transaction names. */
  const connectToChain = async (transaction?: { chainId?: Hex }) => {
    if (transaction?.chainId) switchTo(transaction.chainId);
    // Held in a constant because a switch during the awaits below could otherwise pair the node of
    // one chain with a signer for another.
    const current = chain;
    const reader = await getRpc().getPublicClient({ chain: current });
    const request = reader.request as EthereumProvider['request'];
    return { reader, request, signer: (await loadClients()).createProviderClient(current, account, request) };
  };

  const estimateGas = async (call: RpcTransactionRequest & { chainId?: Hex }) => {
    const { reader } = await connectToChain(call);
    return reader.estimateGas({
      ...fromRpcTransaction(call),
      account: call.from ?? account.address,
    } as never);
  };

  const sign = async (transaction: RpcTransactionRequest & { chainId?: Hex }) => {
    const { signer } = await connectToChain(transaction);
    // Signing needs the complete transaction, so what the request leaves out, such as the nonce or
    // the fees, is filled in first.
    const prepared = await signer.prepareTransactionRequest(fromRpcTransaction(transaction) as never);
    return signer.signTransaction(prepared as never);
  };

  return {
    request: async args => {
      const [first, second] = Array.isArray(args.params) ? args.params : [];
      switch (args.method) {
        case 'eth_accounts':
        case 'eth_requestAccounts':
          return [account.address];
        case 'eth_chainId':
          return toQuantity(chain.id);
        case 'wallet_switchEthereumChain':
          switchTo(first.chainId);
          return null;
        case 'personal_sign':
          // Hex is signed as the bytes it encodes, other text as it stands: "0x6869" signs the two
          // bytes of "hi", not six characters.
          return account.signMessage({ message: isHex(first) ? { raw: first } : first });
        case 'eth_signTypedData_v4':
          return account.signTypedData(JSON.parse(second));
        case 'eth_estimateGas':
          return estimateGas(first);
        case 'eth_signTransaction':
          return sign(first);
        default:
          // Without a transaction to name a chain, the request goes to the node of the chain last
          // switched to, or of `base` before that.
          return (await connectToChain()).request(args);
      }
    },
  };
};

/**
 * Stands in for the wallet service in local builds. Its key is derived from the account's recovery key and kept
 * in memory only, so every launch logs in and creates the same wallet again.
 */
export const createLocalService = (getRpc: () => EthereumRpc): WalletService => {
  const state = createStore<ServiceState>({ status: 'disconnected' });
  let provider: ServiceProvider | undefined;

  const getCurrentUser = async () => {
    const { user } = state.get();
    if (!user) throw new Error('Not logged in');
    return user;
  };

  // The hash gives 32 bytes whatever the length of the recovery key, which makes the 64 hex digits
  // of a private key.
  const deriveAccount = (recoveryKey: string) =>
    privateKeyToAccount(`0x${bytesToHex(keccak_256(recoveryKey))}`);

  const describe = (address: Address) => ({
    address,
    chainId: `eip155:${base.id}`,
    recoveryMethod: keyRecoveryMethod,
  });

  return {
    state,
    getCurrentUser,
    startLogin: async () => `local${Date.now()}`,
    finishLogin: ({ address }) => {
      // Dropped first, so that the account now logging in can't get the provider of the one before
      // it.
      provider = undefined;
      state.update({ user: { id: `local:${address}`, createdAt: Date.now() }, status: 'not-created' });
      return getCurrentUser();
    },
    logout: async () => {
      provider = undefined;
      state.update({ user: undefined, status: 'disconnected' });
    },
    createWallet: async recovery => {
      const user = await getCurrentUser();
      if (recovery.recoveryMethod !== keyRecoveryMethod)
        throw new Error('A local wallet needs a recovery key');
      const account = deriveAccount(recovery.recoveryKey);
      // Set before the state says 'connected', so whoever reacts to that status can already get
      // the provider.
      provider = createLocalProvider(account, getRpc);
      state.update({ user: { ...user, wallet: describe(account.address) }, status: 'connected' });
      return getCurrentUser();
    },
    getProvider: async () => {
      if (!provider) throw new Error('No embedded wallet found');
      return provider;
    },
    isRecoveryNeeded: () => false,
    setRecoveryKey: async () => {
      throw new Error("A local wallet's recovery key can't change");
    },
  };
};
