import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getApiTokenAuthError } from '@/api/client/apiErrors';
import { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { offerUnseenPhrase } from '@/components/onboarding/storedPhrase';
import { trackError } from '@/errors/trackError';
import { pushService } from '@/platform/pushService';
import { leavePushSystem } from '@/state/optIns/pushRegistration';
import { formatEthAddress } from '@/utilities/text';
import { StartNotice } from './StartNotice';

const title = 'ZUN Transferred';

/** The key on this device no longer owns the account, so the only option is to sign out. */
export const WrongCustodyAddressError = ({
  error,
  onSignedOut,
}: {
  error: unknown;
  onSignedOut: () => void;
}) => {
  const { trackEvent } = useAnalytics();
  const { signOut, address } = useWallet();
  const { custodyAddress = '', authenticatedAddress = address ?? '' } =
    getApiTokenAuthError(error)?.data ?? {};

  const confirm = async () => {
    // What belongs to the former key, as a wallet may, can't be reached without its phrase.
    if (!(await offerUnseenPhrase(address, 'previousAccount'))) return;
    // The backend no longer takes requests of this key, so it can't be asked to stop the account's notifications.
    void leavePushSystem(pushService).catch(trackError);
    await signOut();
    onSignedOut();
  };
  return (
    <StartNotice
      icon="key"
      title={title}
      text="Your account now belongs to another custody address:"
      detail={custodyAddress}
      onShown={() =>
        trackEvent(MobileAmpEvent.HandledErrorShown, { key: 'wrong-custody-address-error', title })
      }
    >
      <SwipeToConfirm title={`Sign out of ${formatEthAddress(authenticatedAddress)}`} onConfirmed={confirm} />
    </StartNotice>
  );
};
