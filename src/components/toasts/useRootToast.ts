import { createContext, use } from 'react';
import { noToasts } from './useToast';

export const RootToastContext = createContext(noToasts);

/** The toasts that stand over the whole app. */
export const useRootToast = () => use(RootToastContext);
