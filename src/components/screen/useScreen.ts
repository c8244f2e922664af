import { createContext, use } from 'react';

export const ScreenContext = createContext({ insetTop: false, insetBottom: false });

/** The options of the enclosing screen. */
export const useScreen = () => use(ScreenContext);
