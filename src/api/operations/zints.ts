/*
 * Declares the endpoints for zints: balance, transactions, buying, gifting and minting with them.
 * A mint runs in steps: an offering is read first, mint then takes a zintsOfferingToken and
 * returns a mintWorkflowId, and getMintStatus takes that id to report progress.
 */
import type { MintStatus, MintToken, MintWallet, MintWithZintsOffering } from '@/api/records/Mint';
import type { ZintsOffering, ZintsPricedTransactionType } from '@/api/records/Offering';
import type { ZintTransaction } from '@/api/records/ZintTransaction';
import { bare, get, type Page, put } from './operation';

/**
 * Buying, gifting and minting each send an idempotency key, so a retry must repeat the key of the
 * attempt it continues. On /v2/gift-zints a GET asks whether the gift is allowed and a PUT makes
 * it; the GET marks targetZun and amount as numbers because a query string holds text. The
 * offering in getZintsOffering's result may be absent.
 */
export const zintsOperations = {
  sendZints: put('/v2/send-zints'),
  getZintsBalance: get('/v2/zints-balance'),
  getAvailableWalletsToMintTo: bare.get<{ wallets: MintWallet[] }>('/v2/available-wallets-to-mint-to'),
  buyZintsCoinbaseCommerceInfo: bare.get('/v2/buy-zints-coinbase-commerce'),
  buyZintsCoinbaseCommerce: put<{ amount: number; idempotencyKey: string }>(
    '/v2/buy-zints-coinbase-commerce',
  ),
  getGeneralizedInAppMintsZintsOffering: get<MintToken>('/v2/generalized-in-app-mints-zints-offering'),
  canGiftZints: get<
    { targetZun: number; amount: number },
    { canGiftZints: boolean; alreadyGiftedToday: boolean; zintsBalance: number }
  >('/v2/gift-zints', {
    targetZun: 'number',
    amount: 'number',
  }),
  giftZints: put<{ idempotencyKey: string; targetZun: number; amount: number; memo: string }>(
    '/v2/gift-zints',
  ),
  getInAppMintsZintsOffering: get<{ contractAddress: string }>('/v2/in-app-mints-zints-offering'),
  markAllZintTransactionsRead: bare.put('/v2/mark-all-zint-transactions-read'),
  mint: put<
    { mintWorkflowIdempotencyKey: string; zintsOfferingToken: string; mintTo: string },
    { mintWorkflowId: string }
  >('/v2/mint'),
  getMintStatus: get<{ mintWorkflowId: string }, MintStatus>('/v2/mint-status'),
  getMintWithZintsOffering: get<MintToken & { domain?: string }, MintWithZintsOffering>(
    '/v2/mint-with-zints-offering',
  ),
  sendBuyZintsInfoEmail: bare.post('/v2/send-buy-zints-info-email'),
  getZintTransactions: get<Page, { transactions: ZintTransaction[]; balance: number }>(
    '/v2/zint-transactions',
  ),
  getZintsOffering: get<{ onchainTransactionType: ZintsPricedTransactionType }, { offering?: ZintsOffering }>(
    '/v2/zints-offering',
  ),
};
