import { useRef, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** What prompts are handed, one entry for each kind. */
export type GlobalPromptData = {
  directQuibInvite?: { conversationId: string };
  joinChannelViaInviteCode?: { channelKey: string; inviteCode: string };
  userBoostInfo?: { showQuibButton: boolean };
  creatorReward?: object;
  remoteSiwvRequest?: { token: string };
  composerAction?: { url: string; quib: { text: string; embeds: unknown[] } };
  installCoinbaseWallet?: { quibHash: string };
};

type GlobalPrompts = {
  activePromptKey?: string;
  globalData: GlobalPromptData;
  /** The key of this very moment, for what began in an earlier drawing. */
  getActiveGlobalPromptKey: () => string | undefined;
  /** Opens the prompt of that key in place of any other; data given earlier stays. */
  showGlobalPrompt: (prompt: { key: string; globalPromptData?: GlobalPromptData }) => void;
  hideGlobalPrompt: () => void;
  hideGlobalPromptAndClearData: () => void;
};

const useGlobalPromptsState = (): GlobalPrompts => {
  const [activePromptKey, setActivePromptKey] = useState<string>();
  const [globalData, setGlobalData] = useState<GlobalPromptData>({});
  const latestKey = useRef<string>(undefined);

  const activate = (key: string | undefined) => {
    latestKey.current = key;
    setActivePromptKey(key);
  };

  return {
    activePromptKey,
    globalData,
    getActiveGlobalPromptKey: () => latestKey.current,
    showGlobalPrompt: ({ key, globalPromptData }) => {
      if (globalPromptData) setGlobalData(earlier => ({ ...earlier, ...globalPromptData }));
      activate(key);
    },
    hideGlobalPrompt: () => activate(undefined),
    hideGlobalPromptAndClearData: () => {
      activate(undefined);
      setGlobalData({});
    },
  };
};

/** The one place that says which of the app-wide prompts is open. */
export const [GlobalPromptsProvider, useGlobalPrompts] = createStateContext<GlobalPrompts>(
  useGlobalPromptsState,
  {
    globalData: {},
    getActiveGlobalPromptKey: () => undefined,
    showGlobalPrompt: () => {},
    hideGlobalPrompt: () => {},
    hideGlobalPromptAndClearData: () => {},
  },
);
