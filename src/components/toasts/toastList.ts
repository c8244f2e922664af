import type { ReactNode } from 'react';
import { createStore } from '@/utilities/store';
import type { toastRenderers } from './toastRenderers';

export type ToastType = 'normal' | 'danger' | 'success' | 'warning' | keyof typeof toastRenderers;

type ToastOptions = {
  /** A toast with the id of a visible one replaces it. */
  id?: string;
  /** A host may support additional types. */
  type?: ToastType | (string & {});
  placement?: 'top' | 'bottom';
  duration?: number;
  /** What the renderer of the toast's type needs besides the message. */
  data?: ToastData;
  onPress?: (id: string) => void;
  /** Called when the toast expires or is hidden. */
  onClose?: () => void;
};

type ToastData = {
  icon?: ReactNode;
  mutedMessage?: string;
  onClick?: () => void;
  link?: string;
  quibAction?: { octicon?: string };
};

export type Toast = ToastOptions & { id: string; message: ReactNode };

export type ToastController = {
  /** Returns the toast's id. */
  show: (message: ReactNode, options?: ToastOptions) => string;
  update: (id: string, message: ReactNode, options?: ToastOptions) => void;
  hide: (id: string) => void;
  hideAll: () => void;
};

let lastId = 0;

const createId = () => {
  lastId += 1;
  return `toast-${lastId}`;
};

/** The toasts of one host, oldest first. */
export const createToastList = (defaultDuration: number, app: { currentState?: string | null }) => {
  const toasts = createStore<readonly Toast[]>([]);
  const timers = new Map<string, ReturnType<typeof setTimeout>>();

  const hide = (id: string) => {
    clearTimeout(timers.get(id));
    timers.delete(id);
    const toast = toasts.get().find(other => other.id === id);
    if (!toast) return;
    toasts.set(toasts.get().filter(other => other !== toast));
    toast.onClose?.();
  };

  /** One that runs out in the background stays: whoever locks the phone after paying must still learn of the outcome. */
  const startTimer = ({ id, duration = defaultDuration }: Toast) => {
    clearTimeout(timers.get(id));
    timers.set(
      id,
      setTimeout(() => app.currentState !== 'background' && hide(id), duration),
    );
  };

  const put = (toast: Toast) => {
    startTimer(toast);
    const shown = toasts.get();
    toasts.set(
      shown.some(({ id }) => id === toast.id)
        ? shown.map(other => (other.id === toast.id ? toast : other))
        : [...shown, toast],
    );
  };

  const controller: ToastController = {
    show: (message, options) => {
      const id = options?.id ?? createId();
      put({ ...options, id, message });
      return id;
    },
    update: (id, message, options) => {
      const toast = toasts.get().find(other => other.id === id);
      if (toast) put({ ...toast, ...options, id, message });
    },
    hide,
    hideAll: () => {
      for (const { id } of toasts.get()) hide(id);
    },
  };

  return {
    controller,
    getToasts: toasts.get,
    /** Call when the app is back in front. */
    restartTimers: () => toasts.get().forEach(startTimer),
    subscribe: toasts.subscribe,
  };
};
