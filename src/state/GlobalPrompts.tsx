import { useRef, useState } from 'react';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import { createStateContext } from '@/utilities/createStateContext';

/** The data passed to prompts, one entry per kind. */
export type GlobalPromptData = {
  directQuibInvite?: { conversationId: string };
  joinChannelViaInviteCode?: { channelKey: string; inviteCode: string };
  userBoostInfo?: { showQuibButton: boolean };
  creatorReward?: object;
  remoteSiwvRequest?: { token: string };
  composerAction?: { url: string; quib: ComposerActionDraft };
  installCoinbaseWallet?: { quibHash: string };
};

type GlobalPrompts = {
  activePromptKey?: string;
  globalData: GlobalPromptData;
  /** Reads the latest key, for callbacks from an earlier render. */
  getActiveGlobalPromptKey: () => string | undefined;
  /** Opens the prompt with that key, replacing any other; data passed earlier is kept. */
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

/** Tracks which app-wide prompt is open. */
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
