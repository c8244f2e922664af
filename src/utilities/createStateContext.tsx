import { createContext, type PropsWithChildren, use } from 'react';

/**
 * State with one owner: a provider that runs the given hook, and the accessor of what it returns. Outside
 * the provider the accessor gives the defaults. While the hook returns nothing, the provider draws nothing.
 *
 * Give it a named hook (`const useThingState = () => …`): the compiler then keeps what it returns stable.
 */
export const createStateContext = <Value, Props extends object = object>(
  useValue: (props: Props) => Value | undefined,
  defaults: Value,
) => {
  const Context = createContext(defaults);

  const Provider = ({ children, ...props }: PropsWithChildren<Props>) => {
    const value = useValue(props as unknown as Props);
    return value === undefined ? null : <Context value={value}>{children}</Context>;
  };

  return [Provider, () => use(Context)] as const;
};
