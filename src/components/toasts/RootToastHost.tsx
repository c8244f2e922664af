import type { PropsWithChildren } from 'react';
import { ToastHost } from './ToastHost';
import { RootToastContext } from './useRootToast';
import { useToast } from './useToast';

const Root = ({ children }: PropsWithChildren) => (
  <RootToastContext value={useToast()}>{children}</RootToastContext>
);

/** The app-wide toast host. */
export const RootToastHost = ({ children }: PropsWithChildren) => (
  <ToastHost isAboveModals>
    <Root>{children}</Root>
  </ToastHost>
);
