import { getItem, setItem } from '@/storage/items';

/** A prompt's stored record. */
export type PromptInfo = {
  hasOptedOut: boolean;
  hasPresentedThisSession: boolean;
  /** Milliseconds since the epoch, 0 for never. */
  lastPresentedAt: number;
  presentedCount: number;
};

const emptyPromptInfo: PromptInfo = {
  hasOptedOut: false,
  hasPresentedThisSession: false,
  lastPresentedAt: 0,
  presentedCount: 0,
};

export const getPromptInfo = async ({ storageKey }: { storageKey: string }): Promise<PromptInfo> => ({
  ...emptyPromptInfo,
  ...(await getItem<Partial<PromptInfo> | null>({ key: storageKey, fallback: null })),
});

const writes = new Map<string, Promise<unknown>>();

/** Changes the given fields of the record; writes for one key run one after the other. */
export const setPromptInfo = ({
  storageKey,
  promptInfo,
}: {
  storageKey: string;
  promptInfo: Partial<PromptInfo>;
}) => {
  const write = async () =>
    setItem({ key: storageKey, value: { ...(await getPromptInfo({ storageKey })), ...promptInfo } });
  const next = (writes.get(storageKey) ?? Promise.resolve()).then(write);
  writes.set(storageKey, next);
  return next;
};
