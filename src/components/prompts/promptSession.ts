import type { PromptGuard } from './promptGuard';
import { getPromptInfo, type PromptInfo, setPromptInfo } from './promptInfo';

/** Says of a prompt's record whether to present the prompt. */
export type PromptTest = (record: PromptInfo) => boolean;

export type PromptState = { isPresented: boolean; isClosing: boolean };

type PromptSessionOptions = {
  storageKey: string;
  /** Without one the prompt minds no other. */
  guard?: PromptGuard;
  getActivePromptKey: () => string | undefined;
  onChange: (state: PromptState) => void;
};

type Presentation = {
  record: PromptInfo;
  /** The global slot held the prompt's key when it opened. */
  wasOpenedBySlot: boolean;
  /** The test that opened it has since changed its mind. */
  wasRefused: boolean;
};

const hidden: PromptState = { isPresented: false, isClosing: false };

/** One mounted prompt: when it shows itself, when it gives way, and who hears of its end. */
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
    // An answer that comes late belongs to another question.
    if (test !== asked || current) return;
    const record = { ...stored, hasPresentedThisSession: hasPresented };
    if (record.hasOptedOut || !asked(record) || guard?.take(ask) === false) return;
    hasPresented = true;
    current = { record, wasOpenedBySlot: getActivePromptKey() === storageKey, wasRefused: false };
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
      } else if (!current.wasRefused && !next(current.record)) {
        current.wasRefused = true;
        onChange({ isPresented: true, isClosing: true });
      }
    },
    /**
     * The sheet has left. The callbacks of most prompts empty the global slot, so they are left out when the slot
     * holds what somebody has opened since: another prompt, or this one again.
     */
    onClosed: (callbacks: { onClose?: () => void; onAfterCleanup?: () => void }) => {
      if (!current) return;
      const { record, wasOpenedBySlot, wasRefused } = current;
      const activeKey = getActivePromptKey();
      const isWantedAgain = wasRefused && !!test?.(record);
      const isOvertaken =
        wasOpenedBySlot && activeKey !== undefined && (activeKey !== storageKey || isWantedAgain);
      if (!isOvertaken) callbacks.onClose?.();
      current = undefined;
      onChange(hidden);
      guard?.release(ask);
      if (!isOvertaken) callbacks.onAfterCleanup?.();
      if (isWantedAgain) void ask();
    },
    end: () => {
      test = undefined;
      if (!current) guard?.release(ask);
    },
  };
};
