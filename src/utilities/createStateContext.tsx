import { createContext, type PropsWithChildren, type ReactNode, use } from 'react';
import { forwarded } from './forwardedContexts';

/**
 * Creates a provider that runs the given hook, and an accessor for its result. While the hook returns undefined, the
 * provider renders its `fallback` instead of its children.
 *
 * The accessor returns the defaults outside the provider, and also when it is called with `false`. Its component then
 * doesn't re-render when the result changes.
 *
 * Pass a named hook (`const useThingState = () => …`), so that the compiler memoizes its result.
 */
export const createStateContext = <Value, Props extends object = object>(
  useValue: (props: Props) => Value | undefined,
  defaults: Value,
) => {
  const Context = forwarded(createContext(defaults));

  const Provider = ({
    children,
    fallback,
    ...props
  }: PropsWithChildren<Props & { fallback?: ReactNode }>) => {
    const value = useValue(props as unknown as Props);
    return value === undefined ? fallback : <Context value={value}>{children}</Context>;
  };

  return [Provider, (isSubscribed = true) => (isSubscribed ? use(Context) : defaults)] as const;
};

/** The default for an accessor that signs or sends: a silent no-op would pass for success. */
export const throwsOutside = (provider: string) => (): never => {
  throw new Error(`Called outside ${provider}`);
};
