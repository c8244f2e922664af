import { type PropsWithChildren, Suspense } from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';

const isOwnFailure = (error: unknown) => !isApiTokenAuthError(error);

/** Content under a search field. It loads and fails on its own, so the field keeps its text and the keyboard. */
export const Section = ({
  name,
  headerHeight,
  children,
}: PropsWithChildren<{ name: string; headerHeight?: number }>) => (
  <RetryableErrorBoundary accepts={isOwnFailure}>
    <Suspense fallback={<FullScreenLoadingIndicator headerHeight={headerHeight} debugName={name} />}>
      {children}
    </Suspense>
  </RetryableErrorBoundary>
);
