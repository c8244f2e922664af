import { type Ref, useImperativeHandle, useRef } from 'react';
import type { TextInputInstance, TextInputSelectionChangeEvent } from 'react-native';
import { sleep, waitForInteractions } from '@/utilities/scheduling';
import { LinkifiedTextarea, type LinkifiedTextareaProps } from './LinkifiedTextarea';

export type ClearableTextInputHandle = { getValueAndReset: () => Promise<string> };

type ClearableTextInputProps = Omit<LinkifiedTextareaProps, 'ref'> & {
  ref?: Ref<ClearableTextInputHandle>;
  pasteInputRef?: Ref<TextInputInstance>;
  value: string;
  onChangeText: (text: string) => void;
};

const caretAtStart = { nativeEvent: { selection: { start: 0, end: 0 } } } as TextInputSelectionChangeEvent;

/** A message input that can be emptied mid-typing. Some keyboards then restore the old text; this strips it. */
export const ClearableTextInput = ({
  ref,
  pasteInputRef,
  onChangeText,
  ...props
}: ClearableTextInputProps) => {
  const input = useRef<TextInputInstance>(null);
  const clearedText = useRef('');
  useImperativeHandle<TextInputInstance | null, TextInputInstance | null>(pasteInputRef, () => input.current);

  useImperativeHandle(ref, () => ({
    // Doesn't wait for a render: the caller must get the text even if the input unmounts meanwhile.
    getValueAndReset: async () => {
      onChangeText('');
      props.onSelectionChange?.(caretAtStart);
      clearedText.current = props.value;
      input.current?.clear();
      await waitForInteractions();
      await sleep(5);
      return props.value;
    },
  }));

  const filterChange = (text: string) => {
    const cleared = clearedText.current;
    const isRestored = text.length > cleared.length && text.startsWith(cleared);
    if (!isRestored) clearedText.current = '';
    onChangeText(isRestored ? text.slice(cleared.length) : text);
  };
  return <LinkifiedTextarea {...props} ref={input} onChangeText={filterChange} />;
};
