import { type PropsWithChildren, useEffect } from 'react';
import { monitoring } from '@/platform/monitoring';
import { getItemKeys } from '@/storage/items';
import { setReportedStorageKeys, shouldReportStorageKeys } from '@/storage/syncStorage';

/** Query cache keys contain search terms and usernames, so strip them. */
const withoutDetails = (key: string) => key.replace(/\|.*/s, '');

const reportStorageKeys = async () => {
  if (!shouldReportStorageKeys()) return;
  const keys = [...new Set((await getItemKeys()).map(withoutDetails))];
  if (keys.length === 0) return;
  monitoring.startAction('storage_keys', { keys });
  setReportedStorageKeys();
};

/** Periodically reports the stored keys to monitoring. */
export const LocalStorageProvider = ({ children }: PropsWithChildren) => {
  useEffect(() => {
    void reportStorageKeys();
  }, []);
  return children;
};
