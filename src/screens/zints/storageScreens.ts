/*
 * Maps the storage route names, from buying to the transaction's progress, to functions that
 * return their screens, checked against the shared table type.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { BuyStorageScreen } from './BuyStorage/BuyStorageScreen';
import { StorageScreen } from './Storage/StorageScreen';
import { StorageTransactionScreen } from './StorageTransaction/StorageTransactionScreen';

export const storageScreens = {
  BuyStorage: () => BuyStorageScreen,
  Storage: () => StorageScreen,
  StorageTransaction: () => StorageTransactionScreen,
} satisfies ScreenTable;
