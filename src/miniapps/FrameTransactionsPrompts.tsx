import { useRef, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type Prompt = {
  severity?: string;
  warnings?: { message: string }[];
  stateChanges?: { humanReadableDiff: string }[];
  errors?: { message: string }[];
  frameDomain?: string;
  chain?: string;
};

type Callbacks = Partial<Record<'onProceedCallback' | 'onCancelCallback' | 'onReportCallback', () => void>>;

const usePromptRegistry = () => {
  const [prompt, setPrompt] = useState<Prompt>({});
  const callbacks = useRef<Callbacks>({});
  const acknowledge = useRef<() => void>(undefined);
  return {
    ...prompt,
    register: ({ onProceedCallback, onCancelCallback, onReportCallback, ...values }: Prompt & Callbacks) => {
      callbacks.current = { onProceedCallback, onCancelCallback, onReportCallback };
      setPrompt(values);
    },
    registerExerciseCaution: ({ onAckExerciseCaution }: { onAckExerciseCaution: () => void }) => {
      acknowledge.current = onAckExerciseCaution;
    },
    onProceed: () => callbacks.current.onProceedCallback?.(),
    onCancel: () => callbacks.current.onCancelCallback?.(),
    onReport: () => callbacks.current.onReportCallback?.(),
    onAckExerciseCaution: () => acknowledge.current?.(),
  };
};

/** Passes a transaction's scan and callbacks to a prompt that is mounted elsewhere. */
export const [FrameTransactionsPromptsProvider, useFrameTransactionsPrompts] = createStateContext<
  Partial<ReturnType<typeof usePromptRegistry>>
>(usePromptRegistry, {});
