/*
 * Gives the screens below it one payment sheet and a function that opens it for a user. A launch
 * is tracked, connects a wallet if needed, then sets the payee and presents the sheet. The payee
 * is the state that launch and sheet share: content renders only while there is one, and dismissal
 * clears it.
 */
import { createContext, type PropsWithChildren, use, useState } from 'react';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { currentScreen } from '@/routing/navigationActions';
import { forwarded } from '@/utilities/forwardedContexts';
import { useConnectedWallet } from '@/wallet/ConnectedWallet';
import { ConnectedWalletProvider } from '../ConnectedWalletProvider';
import { PayUserBottomSheet } from './PayUserBottomSheet';

export type PayUserParameters = { user: UserRecord; via: 'profile' | 'direct-quib-conversation' };

type PayUserLauncher = {
  /** Connects a wallet first if none is; rejects when that fails or the user declines. */
  launchPayUser: (parameters: PayUserParameters) => Promise<void>;
};

const PayUserContext = forwarded(
  createContext<PayUserLauncher>({
    // Outside a provider this throws at once instead of returning a rejected promise.
    launchPayUser: () => {
      throw new Error('Must be called in PayUserContext');
    },
  }),
);

export const usePayUser = () => use(PayUserContext);

const sheetHeight = 434;
const snapPoints = [sheetHeight];

const InnerPayUserProvider = ({ children }: PropsWithChildren) => {
  const { wallet, connected, connect } = useConnectedWallet();
  const { trackEvent } = useTrackEvent();
  const sheet = useBottomSheetModalRef();
  const [payee, setPayee] = useState<UserRecord>();

  const launchPayUser = async ({ user, via }: PayUserParameters) => {
    // Tracked before connecting, so that declined connections count too and `hasConnectedAddress`
    // describes the wallet as it was at the press.
    trackEvent(SharedAmpEvent.ClickPayUser, {
      targetZun: user.zun,
      via,
      hasCoinbaseWallet: true,
      hasConnectedAddress: !!wallet.address,
    });
    // Must be read before the await; read afterwards, it would be compared with itself.
    const screen = currentScreen();
    // A rejection leaves here for the caller, with the payee and the sheet untouched.
    if (!connected) await connect();
    // A wallet app may answer long after, when another person's profile or payment is in front.
    if (currentScreen() !== screen) return;
    setPayee(user);
    sheet.current?.present();
  };

  // The key remounts the content when the payee changes, so no state of one payee's form carries
  // over to another's.
  return (
    <PayUserContext value={{ launchPayUser }}>
      {children}
      <BottomSheetModal
        ref={sheet}
        name="payUser"
        snapPoints={snapPoints}
        enableDynamicSizing={false}
        onDismiss={() => setPayee(undefined)}
      >
        {payee && <PayUserBottomSheet key={payee.zun} user={payee} sheetHeight={sheetHeight} />}
      </BottomSheetModal>
    </PayUserContext>
  );
};

/** Also gives the screens below it their connected wallet and the wallet chooser. */
export const PayUserProvider = ({ children }: PropsWithChildren) => (
  <ConnectedWalletProvider>
    <InnerPayUserProvider>{children}</InnerPayUserProvider>
  </ConnectedWalletProvider>
);
