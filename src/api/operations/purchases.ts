import type { CatalogProduct } from '@/api/records/ClientConfig';
import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import type { Offering, OnchainTransactionType, StorePricedTransactionType } from '@/api/records/Offering';
import type { OnchainAction, RentStorageOffering, StorageUtilization } from '@/api/records/Storage';
import { bare, get, inQuery, type NoPayload, post } from './operation';

export const purchasesOperations = {
  finishInAppPurchaseWithCustody: post<{
    authRequest: CustodyBearerPayload;
    onchainTransactionType: OnchainTransactionType;
    productId: string;
    transactionIdIOS?: string;
    transactionReceiptIOS?: string;
    platform: 'ios' | 'android';
  }>('/v2/finish-in-app-purchase-with-custody'),
  getProductCatalog: bare.get<{ catalog: CatalogProduct[] }>('/v2/product-catalog'),
  startInAppPurchaseWithCustody: post<
    {
      authRequest: CustodyBearerPayload;
      onchainTransactionType: OnchainTransactionType;
      productId: string;
      metadata?: unknown;
    },
    { productPurchaseTrackingId: string }
  >('/v2/start-in-app-purchase-with-custody'),
  finishInAppPurchase: post('/v2/finish-in-app-purchase'),
  rentTransactionData: inQuery.post('/v2/rent-transaction-data'),
  startInAppPurchase: post('/v2/start-in-app-purchase'),
  getOffering: get<{ onchainTransactionType: StorePricedTransactionType }, Offering>('/v2/offering'),
  getOnchainAction: get<{ onchainActionId: string }, { onchainAction: OnchainAction }>('/v2/onchain-action'),
  rentStorage: post<{ units: number; productPurchaseTrackingId: string }, { onchainAction: OnchainAction }>(
    '/v2/rent-storage',
  ),
  getRentStorageOfferings: bare.get<{ rentStorageOfferings: RentStorageOffering[] }>(
    '/v2/rent-storage-offerings',
  ),
  simulateRentStorage: get<{ units: number }, NoPayload>('/v2/simulate-rent-storage', { units: 'number' }),
  getStorageUtilization: bare.get<{ storageUtilization: StorageUtilization }>('/v2/storage-utilization'),
};
