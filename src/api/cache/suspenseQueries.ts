import {
  useSuspenseInfiniteQuery as useThrowingInfiniteQuery,
  useSuspenseQuery as useThrowingQuery,
} from '@tanstack/react-query';
import { use } from 'react';

/** React wants a view that has waited by `use` to call it once more when its answer is there. */
const settled = Object.assign(Promise.resolve(), { status: 'fulfilled', value: undefined } as const);

/**
 * The library has a view wait by throwing a promise. Where several views wait, React can draw such ones anew without
 * end until their answers come; those that wait by `use` are at rest.
 */
const waitingByUse = <Read extends (...parameters: never[]) => unknown>(read: Read) =>
  ((...parameters: Parameters<Read>) => {
    try {
      const answer = read(...parameters);
      use(settled);
      return answer;
    } catch (thrown) {
      if (thrown instanceof Promise) use(thrown);
      throw thrown;
    }
  }) as Read;

export const useSuspenseQuery = waitingByUse(useThrowingQuery);
export const useSuspenseInfiniteQuery = waitingByUse(useThrowingInfiniteQuery);
