import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { Prompt, type PromptProps } from './Prompt';

type GlobalPromptProps = Omit<PromptProps, 'shouldPresent' | 'onCloseCallback' | 'onBackdropPress'> & {
  /** The prompt has nothing to say while this is false. */
  isWanted?: boolean;
};

/** A prompt that is up while the global slot holds its key, as high as its content unless told otherwise. */
export const GlobalPrompt = ({ storageKey, isWanted = true, ...look }: GlobalPromptProps) => {
  const { activePromptKey, hideGlobalPrompt } = useGlobalPrompts();
  return (
    <Prompt
      enableDynamicSizing
      enableTouchThrough={false}
      {...look}
      storageKey={storageKey}
      shouldPresent={() => isWanted && activePromptKey === storageKey}
      onBackdropPress={hideGlobalPrompt}
      onCloseCallback={hideGlobalPrompt}
    />
  );
};
