import type { PromptGuard } from './promptGuard';
import { getPromptInfo, type PromptInfo, setPromptInfo } from './promptInfo';

/** Decides from a prompt's stored record whether to present it. */
export type PromptTest = (record: PromptInfo) => boolean;

export type PromptState = { isPresented: boolean; isClosing: boolean };

type PromptSessionOptions = {
  storageKey: string;
  /** Without a guard, the prompt doesn't wait for others. */
  guard?: PromptGuard;
  getActivePromptKey: () => string | undefined;
  onChange: (state: PromptState) => void;
};

type Presentation = {
  record: PromptInfo;
  /** It was the active global prompt when it opened. */
  wasActive: boolean;
  /** Its test has turned false since, so it is closing. */
  isUnwanted: boolean;
  /** It was no longer the active global prompt by then. If it is when it has closed, somebody opened it again. */
  wasReplaced: boolean;
};

const hidden: PromptState = { isPresented: false, isClosing: false };

/**
 * The lifecycle of one mounted prompt: when it opens, when it yields to another, and which callbacks run on
 * close.
 */
export const createPromptSession = ({
  storageKey,
  guard,
  getActivePromptKey,
  onChange,
}: PromptSessionOptions) => {
  let test: PromptTest | undefined;
  let hasPresented = false;
  let current: Presentation | undefined;

  const ask = async () => {
    const asked = test;
    if (!asked || current) return;
    const stored = await getPromptInfo({ storageKey });
    // Ignore a stale read.
    if (test !== asked || current) return;
    const record = { ...stored, hasPresentedThisSession: hasPresented };
    if (record.hasOptedOut || !asked(record) || guard?.take(ask) === false) return;
    hasPresented = true;
    const wasActive = getActivePromptKey() === storageKey;
    current = { record, wasActive, isUnwanted: false, wasReplaced: false };
    void setPromptInfo({
      storageKey,
      promptInfo: {
        hasPresentedThisSession: true,
        lastPresentedAt: Date.now(),
        presentedCount: stored.presentedCount + 1,
      },
    });
    onChange({ isPresented: true, isClosing: false });
  };

  return {
    setTest: (next: PromptTest) => {
      test = next;
      if (!current) {
        void ask();
      } else if (!current.isUnwanted && !next(current.record)) {
        current.isUnwanted = true;
        current.wasReplaced = getActivePromptKey() !== storageKey;
        onChange({ isPresented: true, isClosing: true });
      }
    },
    /**
     * The sheet has closed. Most callbacks clear the active global prompt, so they are skipped if a prompt
     * (this one or another) has been opened since.
     */
    onClosed: (onClose?: () => void) => {
      if (!current) return;
      const { record, wasActive, isUnwanted, wasReplaced } = current;
      const activeKey = getActivePromptKey();
      const isWantedAgain = isUnwanted && !!test?.(record);
      const isSuperseded =
        wasActive && activeKey !== undefined && (activeKey !== storageKey || isWantedAgain || wasReplaced);
      if (!isSuperseded) onClose?.();
      current = undefined;
      onChange(hidden);
      guard?.release(ask);
      if (isWantedAgain) void ask();
    },
    end: () => {
      test = undefined;
      if (!current) guard?.release(ask);
    },
  };
};
