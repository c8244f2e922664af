import { type PropsWithChildren, useEffect } from 'react';
import { onNotice } from '@/platform/notice';
import { ToastHost } from './ToastHost';
import { RootToastContext } from './useRootToast';
import { useToast } from './useToast';

const Root = ({ children }: PropsWithChildren) => {
  const toast = useToast();
  useEffect(() => onNotice(text => void toast.show(text, { id: text, placement: 'top' })), [toast]);
  return <RootToastContext value={toast}>{children}</RootToastContext>;
};

/** The app-wide toast host. */
export const RootToastHost = ({ children }: PropsWithChildren) => (
  <ToastHost isAboveModals>
    <Root>{children}</Root>
  </ToastHost>
);
