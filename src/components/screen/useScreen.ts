import { createContext, use } from 'react';

export const ScreenContext = createContext({ insetTop: false });

/** How the screen around the caller was built. */
export const useScreen = () => use(ScreenContext);
