import { type PropsWithChildren, useEffect } from 'react';
import { monitoring } from '@/platform/monitoring';
import { getItemKeys } from '@/storage/items';
import { setReportedStorageKeys, shouldReportStorageKeys } from '@/storage/syncStorage';

/** The cached server data lies under names that tell whom and what somebody looked for. */
const withoutDetails = (key: string) => key.replace(/\|.*/s, '');

const reportStorageKeys = async () => {
  if (!shouldReportStorageKeys()) return;
  const keys = [...new Set((await getItemKeys()).map(withoutDetails))];
  if (keys.length === 0) return;
  monitoring.startAction('storage_keys', { keys });
  setReportedStorageKeys();
};

/** Tells monitoring now and then what the store has piled up. */
export const LocalStorageProvider = ({ children }: PropsWithChildren) => {
  useEffect(() => {
    void reportStorageKeys();
  }, []);
  return children;
};
