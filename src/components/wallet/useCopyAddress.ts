/*
 * Returns a function that copies an address; the toast appears only for a truthy result, and a
 * rejection goes to `trackError`.
 */
import { setStringAsync } from 'expo-clipboard';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';

export const useCopyAddress = () => {
  const toast = useRootToast();
  return async (address: string) => {
    const isCopied = await setStringAsync(address).catch(trackError);
    if (isCopied) toast.show('Copied address to clipboard.', { placement: 'top' });
  };
};
