import { bare, get, type Page, post, put } from './operation';

type Swap = {
  sellChainId: number;
  sellToken: string;
  sellAmount: string;
  buyChainId: number;
  buyToken: string;
  taker: string;
  gasless?: boolean;
};

const swapQueryTypes = { sellChainId: 'number', buyChainId: 'number', gasless: 'boolean' } as const;

export const walletOperations = {
  checkSwapStatus: get('/v2/swaps/check-status'),
  getSwapGaslessTokens: get('/v2/swaps/gasless-tokens'),
  getTokenChart: get('/v2/token-chart'),
  putBrimlarkWalletAddress: put<{ address: string; signature: string }>('/v2/brimlark-wallet-address'),
  completePeerToPeerPayment: post<{ transactionHash: string; targetZun: number }>(
    '/v2/complete-peer-to-peer-payment',
  ),
  getPrimaryAddress: get<{ zun: number }>('/v2/get-primary-address', { zun: 'number' }),
  scrapeContractAddress: get<{ ca: string }>('/v2/scrape-ca'),
  getSwapPrice: get<Swap>('/v2/swaps/get-price', swapQueryTypes),
  getSwapQuote: get<Swap>('/v2/swaps/get-quote', swapQueryTypes),
  getSwapToken: get<{ address: string; chainId: number }>('/v2/swaps/token', { chainId: 'number' }),
  getSwapTokens: get<{ q?: string; chainId?: number }>('/v2/swaps/tokens', { chainId: 'number' }),
  getToken: get<{ chain: string; ca: string }>('/v2/token'),
  getTokenHolders: get<{ chain: string; ca: string } & Page>('/v2/token-holders'),
  getTokenLinks: get<{ ticker: string }>('/v2/token-links'),
  getWalletActivity: get<{ address: string } & Page>('/v2/wallet/activity'),
  getWalletChainNativeAsset: get<{ chainId: number }>('/v2/wallet/chain-native-asset', { chainId: 'number' }),
  walletEvmScanAction: post<{
    account: string;
    chainId: number;
    action: unknown;
    domain: string;
    blockNumber: number;
  }>('/v2/wallet/evm-scan-action'),
  getWalletNftCollections: get<{ address: string }>('/v2/wallet/nft-collections'),
  getWalletNfts: get<{ address: string; collectionId: string } & Page>('/v2/wallet/nfts'),
  getWalletPortfolio: get<{ address: string; provider?: string }>('/v2/wallet/portfolio'),
  getWalletPositions: get<{ address: string; provider?: string }>('/v2/wallet/positions'),
  walletResource: post<{ name: string }>('/v2/wallet/resource'),
  searchWalletSendTargets: get<{ query: string } & Page>('/v2/wallet/send-search'),
  walletSendSuggestions: bare.get('/v2/wallet/send-suggestions'),
  recordWalletTransaction: put<{
    ethAddress: string;
    ethChainId: number;
    ethTxHash: string;
    metadata?: unknown;
  }>('/v2/wallet/record-transaction'),
};
