import { setStringAsync } from 'expo-clipboard';
import { trackError } from '@/errors/trackError';
import { useTimedFlag } from '@/utilities/hooks';

/** `copied` is true for two seconds after each copy that the clipboard accepted. */
export const useCopyText = ({ text }: { text: string }) => {
  const [copied, showCopied] = useTimedFlag(2000);
  const copy = async () => {
    if (await setStringAsync(text).catch(trackError)) showCopied();
  };
  return { copy, copied };
};
