import { useEffect, useState } from 'react';
import { trackError } from '@/errors/trackError';
import { readSecureItem, removeSecureItem, writeSecureItem } from '@/storage/items';
import { recoveryIdStorageKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';

type StoredRecovery = { id: string };
/** From the emailed recovery link. */
type RecoveryStart = { token: string; email: string };

const key = recoveryIdStorageKey;

const report = (message: string) => () => trackError(new Error(message));

/** The stored value is double-encoded: a JSON string that contains the record's JSON. */
const readRecovery = async (): Promise<StoredRecovery | null> => {
  const text = await readSecureItem<string>({ key });
  return text ? JSON.parse(text) : null;
};

const useRecoveryStoreState = () => {
  const [recovery, setRecovery] = useState<StoredRecovery | null>();
  const [startData, setStartData] = useState<RecoveryStart | null>(null);

  useEffect(() => {
    readRecovery().then(setRecovery, () => {
      report('Failed to retrieve recovery from storage')();
      setRecovery(null);
    });
  }, []);

  if (recovery === undefined) return undefined;
  return {
    recovery,
    startData,
    recoveryInProgress: !!recovery || !!startData,
    startRecovery: setStartData,
    storeRecovery: async ({ id }: StoredRecovery) => {
      setRecovery({ id });
      setStartData(null);
      const value = JSON.stringify({ id });
      await writeSecureItem({ key, value }).catch(report('Failed to store recovery'));
    },
    reset: async () => {
      setRecovery(null);
      setStartData(null);
      await removeSecureItem({ key }).catch(report('Failed to delete recovery'));
    },
  };
};

/** The account recovery in progress on this device. Survives sign-out. */
export const [RecoveryStoreProvider, useRecoveryStore] = createStateContext(useRecoveryStoreState, {
  recovery: null,
  startData: null,
  recoveryInProgress: false,
  startRecovery: () => {},
  storeRecovery: async () => {},
  reset: async () => {},
});
