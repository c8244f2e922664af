import { type Ref, useImperativeHandle, useRef } from 'react';
import { Platform, type TextInputInstance, type TextInputSelectionChangeEvent } from 'react-native';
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

/**
 * Whether the keyboard put the cleared text back in front of a keystroke. Anything that adds more than one character
 * is a paste, and browsers never restore a text.
 */
const isRestoredByKeyboard = (text: string, cleared: string, shown: string) =>
  Platform.OS !== 'web' &&
  text.length > cleared.length &&
  text.startsWith(cleared) &&
  [...text.slice(cleared.length)].length <= [...shown].length + 1;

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
    const isRestored = isRestoredByKeyboard(text, cleared, props.value);
    if (!isRestored) clearedText.current = '';
    onChangeText(isRestored ? text.slice(cleared.length) : text);
  };
  return <LinkifiedTextarea {...props} ref={input} onChangeText={filterChange} />;
};
