/*
 * Keeps the key of the one open prompt separately from the data passed to prompts. Showing a
 * prompt merges its data into what is there and switches the key; plain hiding drops only the key,
 * and the clearing variant drops both. The key is held twice, in state for rendering and in a ref
 * for reads between renders, so changes to it go through activate.
 */
import { useRef, useState } from 'react';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import type * as promptKeys from '@/storage/promptKeys';
import { createStateContext } from '@/utilities/createStateContext';

/**
 * Derived from the exports of promptKeys, so a key constant added there is accepted here without
 * an edit.
 */
export type GlobalPromptKey = (typeof promptKeys)[keyof typeof promptKeys];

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
  activePromptKey?: GlobalPromptKey;
  globalData: GlobalPromptData;
  /** Reads the latest key, for callbacks from an earlier render. */
  getActiveGlobalPromptKey: () => GlobalPromptKey | undefined;
  /** Opens the prompt with that key, replacing any other; data passed earlier is kept. */
  showGlobalPrompt: (prompt: { key: GlobalPromptKey; globalPromptData?: GlobalPromptData }) => void;
  hideGlobalPrompt: () => void;
  hideGlobalPromptAndClearData: () => void;
};

const useGlobalPromptsState = (): GlobalPrompts => {
  const [activePromptKey, setActivePromptKey] = useState<GlobalPromptKey>();
  const [globalData, setGlobalData] = useState<GlobalPromptData>({});
  const latestKey = useRef<GlobalPromptKey>(undefined);

  const activate = (key: GlobalPromptKey | undefined) => {
    // The ref changes at once, the state only with the next render. A callback that has just shown
    // a prompt therefore gets the new key from getActiveGlobalPromptKey while its activePromptKey
    // is still the old one.
    latestKey.current = key;
    setActivePromptKey(key);
  };

  return {
    activePromptKey,
    globalData,
    getActiveGlobalPromptKey: () => latestKey.current,
    showGlobalPrompt: ({ key, globalPromptData }) => {
      // Merges one level deep, so an entry is replaced whole: userBoostInfo stays when only
      // remoteSiwvRequest is passed. The updater form makes two calls before a render both count.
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
