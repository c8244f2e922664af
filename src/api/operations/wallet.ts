/*
 * Declares the endpoints for the wallet: swaps, token data, balances and activity, NFTs,
 * transaction scans, and sending and recording payments. Token lookups and swap lookups identify a
 * token differently: getToken and getTokenHolders take a chain as a string plus ca, while
 * getSwapToken takes an address plus a numeric chainId. Results typed as object promise no
 * particular field, so callers can't read one without narrowing it first.
 */
import type { SwapParameters, SwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import type { CoinInfo, TokenHolderInfo, TokenInfo } from '@/api/records/TokenInfo';
import type {
  ActivityEntry,
  ApiWalletSendTarget,
  ChainNativeAsset,
  ScanRequest,
  SendMetadata,
  TransactionScanResult,
  WalletNft,
  WalletNftCollection,
  WalletPortfolio,
  WalletPosition,
  WalletSendSuggestions,
} from '@/api/records/Wallet';
import { bare, get, type Page, post, put } from './operation';

/**
 * Names the swap query fields that aren't text. Without the boolean entry, gasless=false would be
 * read as the string "false", which is truthy. The price and quote endpoints share this map
 * because they take the same SwapParameters. The as const keeps the values as the literals
 * 'number' and 'boolean' instead of widening them to string.
 */
const swapQueryTypes = { sellChainId: 'number', buyChainId: 'number', gasless: 'boolean' } as const;

/**
 * An address or token typed as optional, as in getPrimaryAddress and scrapeContractAddress, can be
 * missing from a successful answer, so callers need a branch for it. getSwapTokens lists chainId
 * in its type map although the field is optional.
 */
export const walletOperations = {
  checkSwapStatus: get('/v2/swaps/check-status'),
  getSwapGaslessTokens: get('/v2/swaps/gasless-tokens'),
  getTokenChart: get('/v2/token-chart'),
  putBrimlarkWalletAddress: put<{ address: string; signature: string }, object>(
    '/v2/brimlark-wallet-address',
  ),
  completePeerToPeerPayment: post<{ transactionHash: string; targetZun: number }, object>(
    '/v2/complete-peer-to-peer-payment',
  ),
  getPrimaryAddress: get<{ zun: number }, { address?: string }>('/v2/get-primary-address', { zun: 'number' }),
  scrapeContractAddress: get<{ ca: string }, { token?: TokenInfo }>('/v2/scrape-ca'),
  getSwapPrice: get<SwapParameters, { price: SwapQuote }>('/v2/swaps/get-price', swapQueryTypes),
  getSwapQuote: get<SwapParameters, { quote: SwapQuote }>('/v2/swaps/get-quote', swapQueryTypes),
  getSwapToken: get<{ address: string; chainId: number }, { token: SwapTokenRecord }>('/v2/swaps/token', {
    chainId: 'number',
  }),
  getSwapTokens: get<{ q?: string; chainId?: number }, { tokens: SwapTokenRecord[] }>('/v2/swaps/tokens', {
    chainId: 'number',
  }),
  getToken: get<{ chain: string; ca: string }, { token: TokenInfo }>('/v2/token'),
  getTokenHolders: get<{ chain: string; ca: string } & Page, { holders: TokenHolderInfo[] }>(
    '/v2/token-holders',
  ),
  getTokenLinks: get<{ ticker: string }, { tokens: TokenInfo[]; coins: CoinInfo[] }>('/v2/token-links'),
  getWalletActivity: get<{ address: string } & Page, { activity: ActivityEntry[] }>('/v2/wallet/activity'),
  getWalletChainNativeAsset: get<{ chainId: number }, ChainNativeAsset>('/v2/wallet/chain-native-asset', {
    chainId: 'number',
  }),
  walletEvmScanAction: post<ScanRequest, TransactionScanResult>('/v2/wallet/evm-scan-action'),
  getWalletNftCollections: get<{ address: string }, { collections: WalletNftCollection[] }>(
    '/v2/wallet/nft-collections',
  ),
  getWalletNfts: get<{ address: string; collectionId: string } & Page, { nfts: WalletNft[] }>(
    '/v2/wallet/nfts',
  ),
  getWalletPortfolio: get<{ address: string; provider?: string }, WalletPortfolio>('/v2/wallet/portfolio'),
  getWalletPositions: get<{ address: string; provider?: string }, { positions: WalletPosition[] }>(
    '/v2/wallet/positions',
  ),
  walletResource: post<{ name: string }, { resource: { value?: string } }>('/v2/wallet/resource'),
  searchWalletSendTargets: get<{ query: string } & Page, { targets: ApiWalletSendTarget[] }>(
    '/v2/wallet/send-search',
  ),
  walletSendSuggestions: bare.get<{ suggestions: WalletSendSuggestions }>('/v2/wallet/send-suggestions'),
  recordWalletTransaction: put<
    { ethAddress: string; ethChainId: number; ethTxHash: string; metadata?: SendMetadata },
    object
  >('/v2/wallet/record-transaction'),
};
