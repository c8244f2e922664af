import { useEffect, useEffectEvent } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useIsSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { useWhenAppIsQuiet } from '@/wallet/useWhenAppIsQuiet';
import { resendPayments } from './resendPayments';

/** The connection may be back, or a node in order again, without any notice. */
const interval = 20_000;

/** Sends pending payments and swaps again as soon as there is a connection, since maybe no node has them yet. */
export const useResendPayments = () => {
  const isSignedIn = useIsSignedIn();
  const { address } = useWallet();
  const { isDeviceConnected } = useConnectionStatus();
  const { getPublicClient } = useEthereumRpc();
  const isOn = isSignedIn && isDeviceConnected;

  const resend = () => void resendPayments(getPublicClient, address);
  useWhenAppIsQuiet(isOn, resend);
  const repeat = useEffectEvent(resend);
  useEffect(() => {
    if (!isOn) return;
    const timer = setInterval(repeat, interval);
    return () => clearInterval(timer);
  }, [isOn]);
};
