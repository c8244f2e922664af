import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { Prompt, type PromptProps } from './Prompt';

type GlobalPromptProps = Omit<PromptProps, 'shouldPresent' | 'onCloseCallback' | 'onBackdropPress'> & {
  /** The prompt is not shown while this is false. */
  isWanted?: boolean;
};

/** A prompt that is open while its key is the active global prompt. Sized to its content by default. */
export const GlobalPrompt = ({ storageKey, isWanted = true, ...appearance }: GlobalPromptProps) => {
  const { activePromptKey, hideGlobalPrompt } = useGlobalPrompts();
  return (
    <Prompt
      enableDynamicSizing
      enableTouchThrough={false}
      {...appearance}
      storageKey={storageKey}
      shouldPresent={() => isWanted && activePromptKey === storageKey}
      onBackdropPress={hideGlobalPrompt}
      onCloseCallback={hideGlobalPrompt}
    />
  );
};
