import type { Account, Address, Chain, Hex, Transport, WalletClient } from 'viem';

export type RequestArguments = { method: string; params?: unknown };

export type ProviderListener = (payload: unknown) => void;

/** An EIP-1193 provider. */
export type EthereumProvider = {
  request: (args: RequestArguments) => Promise<unknown>;
  on: (event: string, listener: ProviderListener) => void;
  removeListener: (event: string, listener: ProviderListener) => void;
};

export type OutsideWalletType = 'coinbase' | 'rainbow';
export type WalletType = 'brimlark' | OutsideWalletType;

export type OutsideWalletConfig = {
  type: OutsideWalletType;
  name: string;
  /** The wallet app's URL scheme. */
  protocol: string;
  hostUrl: string;
  hostPackageName: string;
  installUrls: { android: string; ios: string };
};

export type WalletConfig = { type: 'brimlark'; name: string } | OutsideWalletConfig;

/** The party on whose behalf requests are made. */
export type RequesterContext = {
  domain: string;
  iconUrl?: string;
  /** What was ordered, until whoever asked has heard of its payment. */
  order?: string;
};

export type WalletFailure = { success: false; errorReason: 'user_rejected' | 'unknown' };

/** Only outside wallets answer "wallet-not-installed". */
export type WalletResult<Success> = ({ success: true } & Success) | WalletFailure | 'wallet-not-installed';

export type WalletTransaction = {
  toAddress: string;
  weiValue: string | number;
  data: string;
  chainId?: string | number;
  gasLimit?: string | number;
  /** Outside wallets show where a request came from. */
  actionSource?: { url: string };
};

export type TypedData = { domain?: object; types: object; primaryType: string; message: object };

export type SignedTransaction = { hash: Hex; nonce: number; serialized: Hex };

/** The broadcast waits for it. Resolves to the undo, which is called if the transaction is refused for good. */
export type OnSigned = (signed: SignedTransaction) => Promise<() => unknown>;

export type BoundWalletClient = WalletClient<Transport, Chain, Account>;

/** The interface of both the embedded wallet and outside wallet apps. */
export type WalletAdapter = {
  /** Set by `initialize`, like `name`. */
  type?: WalletType;
  name?: string;
  address?: Address;
  provider: EthereumProvider;
  chainId?: Hex;
  isInitialized: boolean;
  isConnected: boolean;
  initialize: (config: WalletConfig) => void;
  /** Concurrent calls share one attempt. */
  connect: () => Promise<Address>;
  sendTransaction: (transaction: WalletTransaction) => Promise<WalletResult<{ transactionHash: Hex }>>;
  signTypedDataV4: (chainId: number, typedData: TypedData) => Promise<WalletResult<{ signature: Hex }>>;
  personalSign: (message: string) => Promise<WalletResult<{ signature: Hex }>>;
  /** The embedded wallet does nothing unless it is told to log out. */
  disconnect: (shouldLogOut?: boolean) => Promise<void>;
  checkIfInstalled: () => Promise<boolean>;
  /** For the app's own flows only: what it sends is never reviewed. */
  createWalletClient: (chain: Chain, onSigned?: OnSigned) => Promise<BoundWalletClient>;
};
