import {
  useSuspenseInfiniteQuery as useThrowingInfiniteQuery,
  useSuspenseQuery as useThrowingQuery,
} from '@tanstack/react-query';
import { use } from 'react';

/** React requires a component that suspended through `use` to call `use` again once it resolves. */
const settled = Object.assign(Promise.resolve(), { status: 'fulfilled', value: undefined } as const);

/**
 * The library suspends by throwing a promise, which can cause an endless render loop when several components
 * suspend at once. Suspending through `use` avoids that.
 */
const suspendWithUse = <Read extends (...parameters: never[]) => unknown>(read: Read) =>
  ((...parameters: Parameters<Read>) => {
    try {
      const response = read(...parameters);
      use(settled);
      return response;
    } catch (thrown) {
      if (thrown instanceof Promise) use(thrown);
      throw thrown;
    }
  }) as Read;

export const useSuspenseQuery = suspendWithUse(useThrowingQuery);
export const useSuspenseInfiniteQuery = suspendWithUse(useThrowingInfiniteQuery);
