import { createContext, type PropsWithChildren, type ReactNode, use } from 'react';
import { carried } from './carriedContexts';

/**
 * State with one owner: a provider that runs the given hook, and the accessor of what it returns. Outside
 * the provider the accessor gives the defaults. While the hook returns nothing, the provider holds back its children and
 * renders its `fallback`.
 *
 * Give it a named hook (`const useThingState = () => …`): the compiler then keeps what it returns stable.
 */
export const createStateContext = <Value, Props extends object = object>(
  useValue: (props: Props) => Value | undefined,
  defaults: Value,
) => {
  const Context = carried(createContext(defaults));

  const Provider = ({
    children,
    fallback,
    ...props
  }: PropsWithChildren<Props & { fallback?: ReactNode }>) => {
    const value = useValue(props as unknown as Props);
    return value === undefined ? fallback : <Context value={value}>{children}</Context>;
  };

  return [Provider, () => use(Context)] as const;
};

/** The default for an accessor that signs or sends: a silent no-op would pass for success. */
export const throwsOutside = (provider: string) => (): never => {
  throw new Error(`Called outside ${provider}`);
};
