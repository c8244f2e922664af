import type { ComponentType, PropsWithChildren, ReactNode } from 'react';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';

/** Shows a full-screen spinner until the provider has loaded its state. */
export const withSpinner = (
  Provider: ComponentType<PropsWithChildren<{ fallback?: ReactNode }>>,
  debugName: string,
) => {
  const ProviderWithSpinner = ({ children }: PropsWithChildren) => (
    <Provider fallback={<FullScreenLoadingIndicator debugName={debugName} />}>{children}</Provider>
  );
  return ProviderWithSpinner;
};
