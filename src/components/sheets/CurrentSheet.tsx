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

/** For what is drawn inside a sheet or a prompt: the sheet around it. */
export const usePromptSheet = () => {
  const { close, setFollowsKeyboard } = use(CurrentSheetContext);
  return { forceClose: close, setFollowsKeyboard };
};
