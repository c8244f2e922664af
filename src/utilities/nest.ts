import { type ComponentType, createElement, type PropsWithChildren, type ReactNode } from 'react';

export type Wrapper = ComponentType<PropsWithChildren>;

/** Wraps the content in all wrappers, the first one outermost. */
export const nest = (wrappers: readonly Wrapper[], content: ReactNode): ReactNode =>
  wrappers.reduceRight((below, Current) => createElement(Current, null, below), content);
