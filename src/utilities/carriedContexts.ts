import type { Context } from 'react';

/** The contexts forwarded from where a sheet is opened to the host that renders it. */
export const carriedContexts = new Set<Context<unknown>>();

export const carried = <Value>(context: Context<Value>) => {
  carriedContexts.add(context as Context<unknown>);
  return context;
};
