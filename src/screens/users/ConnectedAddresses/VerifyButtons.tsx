/*
 * Offers to verify the embedded wallet's address, and to verify another address on a separate
 * screen. The first button appears only while the wallet is connected and its address is neither
 * in the given list nor verified a moment ago. The second is there in each case, and becomes the
 * primary button when the first is absent.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { VerificationRecord } from '@/api/records/AccountDetails';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { usePush } from '@/routing/useNavigationMethods';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { isSameAddress } from '@/wallet/hex';
import { useVerifyEmbeddedWallet } from '@/wallet/useVerifyEmbeddedWallet';

export const VerifyButtons = ({ verifications }: { verifications: readonly VerificationRecord[] }) => {
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const push = usePush();
  const { address, isConnected } = useEmbeddedWallet();
  const verifyEmbeddedWallet = useVerifyEmbeddedWallet();

  const isListed = verifications.some(verification => isSameAddress(verification.address, address));
  // Hides the button until the list has caught up.
  const [isJustVerified, setIsJustVerified] = useState(false);
  // Setting state during render makes React render again at once, and the condition is false by
  // then, so this can't loop. Clearing the flag matters for later: if the address is removed from
  // the list, isListed turns false and the button is offered again. With the flag still set it
  // would stay hidden.
  if (isJustVerified && isListed) setIsJustVerified(false);
  const offersEmbeddedWallet = isConnected && !isListed && !isJustVerified;

  // The toast and the flag come after the await, so a failed verification skips both and goes to
  // onError. The flag then stays false, and the button remains for another try.
  const { run: verify, isBusy } = useAsyncAction(
    async () => {
      trackEvent(AmpEvent.StartAddressVerification);
      await verifyEmbeddedWallet();
      toast.show('Brimlark wallet address verified', { type: 'success', placement: 'top' });
      setIsJustVerified(true);
    },
    {
      onError: error => {
        toast.show('Error verifying Brimlark wallet address', { type: 'warning', placement: 'top' });
        trackError(error);
      },
    },
  );

  // Tracks the same start event as the embedded wallet, but only opens the next screen; the
  // verification isn't done here. The button is disabled while the wallet is being verified, so
  // the user can't leave through it halfway.
  const verifyAnother = () => {
    trackEvent(AmpEvent.StartAddressVerification);
    push('ConnectAddress');
  };

  return (
    <View style={styles.buttons}>
      {offersEmbeddedWallet && <ButtonV2 title="Verify Brimlark wallet" loading={isBusy} onPress={verify} />}
      <ButtonV2
        title={verifications.length ? 'Verify another address' : 'Verify an address'}
        variant={offersEmbeddedWallet ? 'secondary' : 'primary'}
        disabled={isBusy}
        onPress={verifyAnother}
      />
    </View>
  );
};

const styles = StyleSheet.create({ buttons: { padding: sizes.s4, gap: sizes.s2 } });
