import { createContext, use } from 'react';

export type ForceCloseOptions = { duration?: number };

type CurrentSheetMethods = {
  close: (options?: ForceCloseOptions) => void;
  setFollowsKeyboard: (followsKeyboard: boolean) => void;
};

export const CurrentSheetContext = createContext<CurrentSheetMethods>({
  close: () => {},
  setFollowsKeyboard: () => {},
});

/** Controls the enclosing sheet or prompt. */
export const usePromptSheet = () => {
  'use memo';
  const { close, setFollowsKeyboard } = use(CurrentSheetContext);
  return { forceClose: close, setFollowsKeyboard };
};
