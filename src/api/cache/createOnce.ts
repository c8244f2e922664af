import { isRefusal } from '@/api/client/apiErrors';

type Requests<Tools, Input, Result> = {
  create: (tools: Tools, input: Input) => Promise<Result>;
  /** Finds what an attempt at the same input created since a time, in milliseconds. */
  find: (tools: Tools, input: Input, since: number) => Promise<Result | undefined>;
};

/** How far the device's clock may be ahead of the backend's. */
const clockTolerance = 120_000;

/**
 * For requests without an idempotency key. If a response was lost, the record may exist all the same, so the next
 * attempt looks for it before creating another one.
 */
export const createOnce = <Tools, Input, Result>({ create, find }: Requests<Tools, Input, Result>) => {
  const unsettled = new Map<string, number>();
  return async (tools: Tools, input: Input) => {
    const key = JSON.stringify(input);
    const firstSentAt = unsettled.get(key);
    const existing = firstSentAt && (await find(tools, input, firstSentAt - clockTolerance));
    if (existing) {
      unsettled.delete(key);
      return existing;
    }
    unsettled.set(key, firstSentAt ?? Date.now());
    try {
      const created = await create(tools, input);
      unsettled.delete(key);
      return created;
    } catch (error) {
      if (isRefusal(error)) unsettled.delete(key);
      throw error;
    }
  };
};
