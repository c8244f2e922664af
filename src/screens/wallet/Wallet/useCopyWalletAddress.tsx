/*
 * Copies a wallet address and, once that has worked, shows a toast with the shortened address.
 */
import { useAnalytics } from '@/analytics/useAnalytics';
import { useCopyText } from '@/components/buttons/useCopyText';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useRootToast } from '@/components/toasts/useRootToast';
import { formatEthAddress } from '@/utilities/text';

export const useCopyWalletAddress = (address: string, event: string) => {
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const { copy, copied } = useCopyText({ text: address });
  const copyAddress = async () => {
    // Tracked before the copy, so the event counts attempts and not successes.
    trackEvent(event);
    // After a failed copy there is no toast.
    if (!(await copy())) return;
    toast.show('Address copied to clipboard!', {
      type: 'generic',
      data: { icon: <Octicons name="check-circle" size={18} />, mutedMessage: formatEthAddress(address) },
    });
  };
  return { copyAddress, copied };
};
