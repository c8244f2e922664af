/**
 * Storage use and rental offers are split over the same three kinds; a kind added here becomes
 * required in an offer's `limits` but stays optional in `StorageUtilization`.
 */
type StorageKind = 'quibs' | 'reactions' | 'links';

export type StorageCapacityRecord = { rented: number; used: number };

export type StorageUtilization = { rentedUnits?: number } & Partial<
  Record<StorageKind, StorageCapacityRecord>
>;

export type RentStorageOffering = {
  units: number;
  sku: { productId: string };
  limits: Record<StorageKind, number>;
};

/** Every state other than "pending" is final. */
export type OnchainAction = { id: string; state: 'pending' | 'completed' | 'failed' | (string & {}) };
