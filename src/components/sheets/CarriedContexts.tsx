import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { type Context, type PropsWithChildren, use, useState } from 'react';
import { carried, carriedContexts } from '@/utilities/carriedContexts';

carried(NavigationContext);
carried(NavigationRouteContext);

type CarriedValues = readonly (readonly [Context<unknown>, unknown])[];

/** The values of the forwarded contexts at the caller's position in the tree. */
export const useCarriedValues = (): CarriedValues => {
  // Snapshot the list: lazily loaded modules add contexts, and an extra provider would remount the open
  // sheet.
  const [contexts] = useState(() => [...carriedContexts]);
  const values: [Context<unknown>, unknown][] = [];
  for (const context of contexts) values.push([context, use(context)]);
  return values;
};

export const CarriedContexts = ({ values, children }: PropsWithChildren<{ values: CarriedValues }>) =>
  values.reduceRight(
    // biome-ignore lint/correctness/useJsxKeyInIterable: the elements are nested, not a list
    (drawn, [Provided, value]) => <Provided value={value}>{drawn}</Provided>,
    children,
  );
