import { setStringAsync } from 'expo-clipboard';
import { trackError } from '@/errors/trackError';
import { useTimedFlag } from '@/utilities/hooks';

/** `copied` is true for `copiedFor` ms after each copy that the clipboard accepted. */
export const useCopyText = ({ text, copiedFor = 2000 }: { text: string; copiedFor?: number }) => {
  const [copied, showCopied] = useTimedFlag(copiedFor);
  const copy = async () => {
    const isCopied = !!(await setStringAsync(text).catch(trackError));
    if (isCopied) showCopied();
    return isCopied;
  };
  return { copy, copied };
};
