/*
 * Shares one toast controller through context; without a provider, its calls do nothing.
 */
import { createContext, use } from 'react';
import { noToasts } from './useToast';

export const RootToastContext = createContext(noToasts);

/** The app-wide toast controller. */
export const useRootToast = () => use(RootToastContext);
