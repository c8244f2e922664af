import { useState } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useIsSignedIn } from '@/account/signedIn';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { readPendingTransactions } from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { useWhenAppIsQuiet } from '@/wallet/useWhenAppIsQuiet';

/** Whoever has waited for longer may have paid in another way. */
const longestDelay = 3_600_000;

/**
 * Sends the payments again that were pending when the app was last closed: maybe no node had them yet. The same bytes
 * can't pay twice. What a swap or a mini app has asked for may be out of date.
 */
export const useResendPayments = () => {
  const [startedAt] = useState(Date.now);
  const isSignedIn = useIsSignedIn();
  const { isDeviceConnected } = useConnectionStatus();
  const { getPublicClient } = useEthereumRpc();

  const resend = async () => {
    for (const { chain, metadata, serialized, timestamp } of readPendingTransactions()) {
      const isInterrupted = timestamp < startedAt && Date.now() - timestamp < longestDelay;
      if (!serialized || metadata.type !== 'send' || !isInterrupted) continue;
      const client = await getPublicClient({ chain });
      await client.sendRawTransaction({ serializedTransaction: serialized }).catch(logErrorInDevOnly);
    }
  };
  useWhenAppIsQuiet(isSignedIn && isDeviceConnected, () => void resend().catch(trackError));
};
