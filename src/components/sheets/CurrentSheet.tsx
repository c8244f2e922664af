import { createContext, use } from 'react';

export type CloseOptions = { duration?: number };

type CurrentSheetMethods = {
  close: (options?: CloseOptions) => void;
  setFollowsKeyboard: (followsKeyboard: boolean) => void;
};

export const CurrentSheetContext = createContext<CurrentSheetMethods>({
  close: () => {},
  setFollowsKeyboard: () => {},
});

/** Controls the enclosing sheet or prompt. */
export const useSheet = () => use(CurrentSheetContext);
