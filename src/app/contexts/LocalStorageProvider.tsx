/*
 * Reports the keys of the stored items to monitoring after mounting, if a report is due. It
 * renders its children unchanged and provides no context.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { monitoring } from '@/platform/monitoring';
import { getItemKeys } from '@/storage/items';
import { setReportedStorageKeys, shouldReportStorageKeys } from '@/storage/syncStorage';

const reportStorageKeys = async () => {
  if (!shouldReportStorageKeys()) return;
  const keys = await getItemKeys();
  if (keys.length === 0) return;
  monitoring.startAction('storage_keys', { keys });
  // Reached only after the report, so an empty store or a failed read isn't marked as reported.
  setReportedStorageKeys();
};

/** Tells monitoring now and then what the store has piled up. */
export const LocalStorageProvider = ({ children }: PropsWithChildren) => {
  useEffect(() => {
    void reportStorageKeys();
  }, []);
  return children;
};
