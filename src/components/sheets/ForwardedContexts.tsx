import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { type Context, type PropsWithChildren, use, useState } from 'react';
import { forwarded, forwardedContexts } from '@/utilities/forwardedContexts';

forwarded(NavigationContext);
forwarded(NavigationRouteContext);

type ForwardedValues = readonly (readonly [Context<unknown>, unknown])[];

/** The values of the forwarded contexts at the caller's position in the tree. */
export const useForwardedValues = (): ForwardedValues => {
  // Snapshot the list: lazily loaded modules add contexts, and an extra provider would remount the open
  // sheet.
  const [contexts] = useState(() => [...forwardedContexts]);
  const values: [Context<unknown>, unknown][] = [];
  for (const context of contexts) values.push([context, use(context)]);
  return values;
};

export const ForwardedContexts = ({ values, children }: PropsWithChildren<{ values: ForwardedValues }>) =>
  values.reduceRight(
    // biome-ignore lint/correctness/useJsxKeyInIterable: the elements are nested, not a list
    (content, [Provided, value]) => <Provided value={value}>{content}</Provided>,
    children,
  );
