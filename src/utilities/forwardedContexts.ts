import type { Context } from 'react';

/** The contexts forwarded from where a sheet is opened to the host that renders it. */
export const forwardedContexts = new Set<Context<unknown>>();

export const forwarded = <Value>(context: Context<Value>) => {
  forwardedContexts.add(context as Context<unknown>);
  return context;
};
