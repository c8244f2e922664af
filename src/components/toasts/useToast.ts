import { createContext, use } from 'react';
import type { ToastController } from './toastList';

export const noToasts: ToastController = {
  show: () => '',
  update: () => {},
  hide: () => {},
  hideAll: () => {},
};

export const ToastContext = createContext(noToasts);

/** The nearest host's toast controller; a no-op without a host. */
export const useToast = () => use(ToastContext);
