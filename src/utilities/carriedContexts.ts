import type { Context } from 'react';

/** What a sheet takes along from the place that opens it to the place where it is drawn, above the screens. */
export const carriedContexts = new Set<Context<unknown>>();

export const carried = <Value>(context: Context<Value>) => {
  carriedContexts.add(context as Context<unknown>);
  return context;
};
