import { useEffect, useEffectEvent, useState } from 'react';
import { Platform } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { useNonSuspenseClientConfig } from '@/api/app/clientConfig';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { useNonSuspenseProductCatalog } from '@/api/purchases/productCatalog';
import type { CatalogProduct } from '@/api/records/ClientConfig';
import { isError } from '@/errors/errors';
import { purchaseStore } from '@/platform/purchaseStore';
import type { StoreProduct } from '@/platform/purchaseStoreTypes';
import { createStateContext, throwsOutside } from '@/utilities/createStateContext';
import { useLatest, useOnForeground } from '@/utilities/hooks';
import { useConnectionStatus } from './ConnectionStatus';
import { createPurchaseFlow, type RequestedPurchase } from './purchaseFlow';
import { useWallet } from './Wallet';

export type Offering = CatalogProduct & { localizedPrice: string };

const onThisPlatform = Platform.OS === 'ios' ? 'ios' : 'android';
const nonConsumableMark = 'ZINTNONCONSUMABLE';

/**
 * Store details for the catalogue's products, refetched whenever the device goes online. After a failure, returning to
 * the app tries again.
 */
const useStoreOffers = (catalog: CatalogProduct[] | undefined) => {
  const { isDeviceConnected } = useConnectionStatus();
  const [hasResponded, setHasResponded] = useState(false);
  const [products, setProducts] = useState<StoreProduct[]>([]);
  const [purchasedIds, setPurchasedIds] = useState<string[]>([]);
  const idText = catalog?.map(({ productId }) => productId).join();

  const load = useEffectEvent(() => {
    if (!idText || !isDeviceConnected) return;
    purchaseStore
      .getProducts(idText.split(','))
      .then(setProducts, () => {})
      .finally(() => setHasResponded(true));
    purchaseStore.getPurchasedProductIds().then(setPurchasedIds, () => {});
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: load again when either changes
  useEffect(() => load(), [idText, isDeviceConnected]);
  useOnForeground(() => {
    if (!products.length) load();
  });

  return { products, purchasedIds, isInitialized: hasResponded || catalog?.length === 0 };
};

const usePurchaseFlow = (isOffered: (productId: string) => boolean) => {
  const { apiClient } = useVellomireApiClient();
  const { signMessage, getAddress } = useWallet();
  const { trackEvent } = useAnalytics();
  const { id: accountTag } = useCachedOnboardingState().result.state;
  const [requested, setRequested] = useState<RequestedPurchase>();
  const latest = useLatest({ isOffered, accountTag });

  const [flow] = useState(() =>
    createPurchaseFlow({
      getAddress,
      isOffered: productId => latest.current.isOffered(productId),
      getUnfinishedPurchases: purchaseStore.getUnfinishedPurchases,
      openStore: productId => purchaseStore.buy({ productId, accountTag: latest.current.accountTag }),
      start: async ({ units: _units, ...request }) => {
        const { authRequest, options } = await signCustodyRequest({ signMessage });
        const { data } = await apiClient.startInAppPurchaseWithCustody({ authRequest, ...request }, options);
        return data.result.productPurchaseTrackingId;
      },
      finish: async ({ productId, onchainTransactionType }, { transactionId, receipt }) => {
        const { authRequest, options } = await signCustodyRequest({ signMessage });
        await apiClient.finishInAppPurchaseWithCustody(
          {
            authRequest,
            onchainTransactionType,
            productId,
            // The backend reads these two on either platform.
            transactionIdIOS: transactionId,
            transactionReceiptIOS: receipt,
            platform: onThisPlatform,
          },
          options,
        );
      },
      onRecovery: productId => trackEvent(MobileAmpEvent.RecoverUnconsumedInAppPurchase, { productId }),
      onChange: setRequested,
    }),
  );
  return { flow, requested };
};

type Connection = 'pending' | 'open' | 'failed';

const useStoreConnection = (
  flow: ReturnType<typeof createPurchaseFlow>,
  onChange: (connection: Connection) => void,
) => {
  const { trackEvent } = useAnalytics();

  const reportFailure = useEffectEvent((failure: unknown) => {
    onChange('failed');
    trackEvent(MobileAmpEvent.InAppPurchaseConnectError, {
      message: isError(failure) ? failure.message : String(failure),
    });
  });
  useEffect(() => {
    if (!purchaseStore.isAvailable) return;
    const connection = purchaseStore.connect(flow);
    connection.then(() => onChange('open'), reportFailure);
    return () => {
      connection.then(disconnect => disconnect()).catch(() => {});
    };
  }, [flow, onChange]);
};

const useInAppPurchasesState = () => {
  const config = useNonSuspenseClientConfig({}, { enabled: false }).data?.result;
  const catalog = useNonSuspenseProductCatalog({}, { enabled: false }).data?.catalog;
  const [connection, setConnection] = useState<Connection>(purchaseStore.isAvailable ? 'pending' : 'failed');
  // The store can't be queried until it is connected.
  const { products, purchasedIds, isInitialized } = useStoreOffers(
    connection === 'pending' ? undefined : catalog,
  );
  useProviderLoading('InAppPurchasesProvider', isInitialized);

  const getAvailableOffering = ({ productId }: { productId: string }): Offering | undefined => {
    const product = catalog?.find(candidate => candidate.productId === productId);
    const offer = products.find(candidate => candidate.productId === productId);
    return product && offer && { ...product, localizedPrice: offer.localizedPrice };
  };
  const { flow, requested } = usePurchaseFlow(productId => !!getAvailableOffering({ productId }));
  useStoreConnection(flow, setConnection);
  const requestedPurchaseSucceeded = requested?.outcome === 'succeeded';

  return {
    isConnected: connection === 'open',
    isInitialized,
    inAppPurchasingIsEnabled:
      purchaseStore.isAvailable && purchaseStore.isOnDevice && !config?.[onThisPlatform]?.disableIAP,
    getAvailableOffering,
    hasPurchasedOffering: ({ productId }: { productId: string }) =>
      purchasedIds.includes(productId) && !!getAvailableOffering({ productId }),
    availableConsumableOfferings: (catalog ?? [])
      .map(({ productId }) => productId)
      .filter(productId => !productId.includes(nonConsumableMark) && getAvailableOffering({ productId })),
    iapDebugData: { productCatalog: catalog ?? [], iapProducts: products },
    purchase: flow.purchase,
    findUnrecordedPurchase: flow.findUnrecorded,
    isPurchaseUnderWay: !!requested && !requested.outcome,
    requestedPurchaseSucceeded,
    requestedPurchaseFailed: requested?.outcome === 'failed',
    /**
     * The payment is pending or not yet recorded by the backend; the next attempt resumes it without charging
     * again.
     */
    requestedPurchaseUnconfirmed: requested?.outcome === 'unconfirmed',
    requestedPurchaseTrackingId: requestedPurchaseSucceeded ? requested.trackingId : undefined,
    resetPurchaseState: flow.reset,
  };
};

/** In-app purchases through the platform's store. */
export const [InAppPurchasesProvider, useInAppPurchases] = createStateContext<
  ReturnType<typeof useInAppPurchasesState>
>(useInAppPurchasesState, {
  isConnected: false,
  isInitialized: false,
  inAppPurchasingIsEnabled: false,
  getAvailableOffering: () => undefined,
  hasPurchasedOffering: () => false,
  availableConsumableOfferings: [],
  iapDebugData: { productCatalog: [], iapProducts: [] },
  purchase: throwsOutside('InAppPurchasesProvider'),
  findUnrecordedPurchase: async () => undefined,
  isPurchaseUnderWay: false,
  requestedPurchaseSucceeded: false,
  requestedPurchaseFailed: false,
  requestedPurchaseUnconfirmed: false,
  requestedPurchaseTrackingId: undefined,
  resetPurchaseState: () => {},
});
