import type { ReactNode } from 'react';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { type DeferredModule, useDeferredModule } from '@/utilities/deferModule';
import { FullScreenRetryableError } from './FullScreenRetryableError';

/** Fills its space with a spinner until the module has loaded, or with the retry view if that fails. */
export const Deferred = <Module,>({
  module: deferred,
  children,
}: {
  module: DeferredModule<Module>;
  children: (module: Module) => ReactNode;
}) => {
  const { module, error, retry } = useDeferredModule(deferred);
  if (module) return children(module);
  if (error) return <FullScreenRetryableError error={error} resetErrorBoundary={retry} />;
  return <FullScreenLoadingIndicator debugName="Deferred" />;
};
