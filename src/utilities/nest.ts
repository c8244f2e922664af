import { type ComponentType, createElement, type PropsWithChildren, type ReactNode } from 'react';

export type Wrapper = ComponentType<PropsWithChildren>;

/** The content inside all wrappers, the first of them outermost. */
export const nest = (wrappers: readonly Wrapper[], content: ReactNode): ReactNode =>
  wrappers.reduceRight((below, Current) => createElement(Current, null, below), content);
