import { createContext, use } from 'react';
import type { ToastController } from './toastList';

export const noToasts: ToastController = {
  show: () => '',
  update: () => {},
  hide: () => {},
  hideAll: () => {},
};

export const ToastContext = createContext(noToasts);

/** The toasts of the nearest host; without one they do nothing. */
export const useToast = () => use(ToastContext);
