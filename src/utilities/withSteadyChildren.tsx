import { type ComponentType, createContext, memo, type PropsWithChildren, type ReactNode, use } from 'react';

const Children = createContext<ReactNode>(null);
const Slot = () => use(Children);
const slot = <Slot />;

/**
 * For a wrapper that is costly to render, such as a scroll view or a gesture detector: new children reach their place
 * through a context, so only its other props re-render it.
 */
export const withSteadyChildren = <Props extends PropsWithChildren>(Wrapper: ComponentType<Props>) => {
  const Steady = memo(Wrapper) as ComponentType<Props>;
  const WithSteadyChildren = (props: Props) => (
    <Children value={props.children}>
      <Steady {...props}>{slot}</Steady>
    </Children>
  );
  return WithSteadyChildren;
};
