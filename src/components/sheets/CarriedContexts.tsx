import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { type Context, type PropsWithChildren, use, useState } from 'react';
import { carried, carriedContexts } from '@/utilities/carriedContexts';

carried(NavigationContext);
carried(NavigationRouteContext);

type CarriedValues = readonly (readonly [Context<unknown>, unknown])[];

/** What the app's contexts say at the caller's place. */
export const useCarriedValues = (): CarriedValues => {
  // Parts of the app that load later add theirs, and one more provider would build the open sheet anew.
  const [contexts] = useState(() => [...carriedContexts]);
  const values: [Context<unknown>, unknown][] = [];
  for (const context of contexts) values.push([context, use(context)]);
  return values;
};

export const CarriedContexts = ({ values, children }: PropsWithChildren<{ values: CarriedValues }>) =>
  values.reduceRight(
    // biome-ignore lint/correctness/useJsxKeyInIterable: they stand in one another, not in a list
    (drawn, [Provided, value]) => <Provided value={value}>{drawn}</Provided>,
    children,
  );
