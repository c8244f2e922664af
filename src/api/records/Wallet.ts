import type { UserRecord } from './UserRecord';

/** An amount in whole units. Convert it with `Number` before doing arithmetic. */
export type NumberOrText = number | string;

export type AssetMetadata = {
  /** "NATIVE" for a chain's own coin, "NFT" for a collectible; anything else is a fungible token. */
  assetType?: string;
  symbol?: string;
  name?: string;
  assetLogoUrl?: string;
};

/** An asset that a transaction moves into or out of the account. */
export type StateChange = {
  direction: 'IN' | 'OUT';
  value: NumberOrText;
  usdPrice?: NumberOrText;
  assetMetadata: AssetMetadata;
};

export type ScanAction =
  | {
      method: 'eth_sendTransaction';
      /** Hex texts, but for the decimal `chainId`; empty when missing. */
      params: { to: string; data: string; value: string; chainId: string; from: string };
    }
  | { method: 'eth_signTypedData_v4'; params: unknown; chainId: number };

export type ScanRequest = {
  account: string;
  chainId: number;
  action: ScanAction;
  domain: string;
  blockNumber?: number;
};

export type TransactionScanResult = {
  validation?: { type?: 'BENIGN' | 'WARNING' | 'MALICIOUS' | (string & {}); description?: string };
  /** Present only when the action would fail. */
  error?: {
    type: 'INSUFFICIENT_FUNDS' | (string & {});
    message: string;
    details?: { address: string; currentBalance?: NumberOrText; assetMetadata?: AssetMetadata };
  };
  stateChanges?: StateChange[];
  details?: { networkName?: string; targetIsAccount?: boolean; contractName?: string };
  gasEstimation?: { usdPrice?: number };
};

export type WalletPosition = {
  id: string;
  /** A chain key, such as "base". It may be one that the app doesn't know. */
  chain: string;
  /** Absent, empty or "native" for a chain's own coin. */
  address?: string;
  symbol?: string;
  name?: string;
  /** 18 when absent. */
  decimals?: number;
  /** In dollars, for one whole token. */
  price?: number;
  /** `int` is in the token's smallest unit; `float` is for display only. */
  quantity: { int: string; float: number };
  /** In dollars. */
  value?: number;
  iconUrl?: string;
};

export type WalletPortfolio = {
  /** In dollars. */
  totalBalance: number;
  metRewardsFundingCriteria: boolean;
  rewardsFundingEther: NumberOrText;
};

export type ActivityEntry = {
  type: 'swap' | 'send' | 'receive' | 'approve' | 'mint' | 'burn' | 'transaction' | (string & {});
  status: 'pending' | 'confirmed' | 'failed' | (string & {});
  /** In milliseconds. */
  timestamp: number;
  stateChanges: StateChange[];
  transaction: { chainId?: number; txHash: string; fromAddress: string; toAddress: string };
};

export type ChainNativeAsset = { symbol: string; decimals: number; price: number };

export type WalletNftCollection = { collectionId: string; name: string; iconUrl?: string };

export type WalletNft = {
  name?: string;
  imageUrl?: string;
  chainId: number;
  tokenId: string;
  /** The floor price. */
  usdPrice?: number;
  collection: { name: string };
};

export type ApiWalletSendTarget =
  { type: 'user'; user: UserRecord; address?: string } | { type: 'address'; address: string };

export type WalletSendSuggestions = {
  verifiedAddresses: { address: string }[];
  recents: ApiWalletSendTarget[];
};

export type SendMetadata = {
  type: 'send';
  target: { type: 'user'; zun: number } | { type: 'address'; address: string };
};
