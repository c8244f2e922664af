import { type PropsWithChildren, useEffect } from 'react';
import { onRefusedLink } from '@/platform/systemOnlyLinks';
import { ToastHost } from './ToastHost';
import { RootToastContext } from './useRootToast';
import { useToast } from './useToast';

const Root = ({ children }: PropsWithChildren) => {
  const toast = useToast();
  useEffect(
    () =>
      onRefusedLink(() => {
        toast.show('This link can’t be opened from inside the app', { id: 'refused-link', placement: 'top' });
      }),
    [toast],
  );
  return <RootToastContext value={toast}>{children}</RootToastContext>;
};

/** The app-wide toast host. */
export const RootToastHost = ({ children }: PropsWithChildren) => (
  <ToastHost isAboveModals>
    <Root>{children}</Root>
  </ToastHost>
);
