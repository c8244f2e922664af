/*
 * Connects and disconnects the embedded wallet and sends a test transaction through its service.
 * The buttons shown depend on the connection state of the `useEmbeddedWallet` hook, while sending
 * looks at the service's own store. Results and errors appear as toasts.
 */
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Well } from '@/components/layout/Well';
import { Text2 } from '@/components/text/Text2';
import { useCopyAddress } from '@/components/wallet/useCopyAddress';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useStore } from '@/utilities/store';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import type { WalletService } from '@/wallet/embedded/service';
import { Block, burnAddress } from '../walletParts';
import { useTopToasts } from './useTopToasts';

/**
 * The chain ID is hexadecimal here, as the JSON-RPC method expects: 0x2105 is 8453, the same chain
 * as in `testTransaction`. There is no value, so nothing but the network fee is spent.
 */
const testRequest = { method: 'eth_sendTransaction', params: [{ to: burnAddress, chainId: '0x2105' }] };

const EmbeddedWalletState = () => {
  const { isConnected, chainId } = useEmbeddedWallet();
  return (
    <Well>
      {isConnected ? (
        <>
          <Text2 weight="semibold">Embedded Wallet Connector</Text2>
          <Text2 size="sm">Connected: true</Text2>
          <Text2 size="sm">Chain ID: {chainId}</Text2>
        </>
      ) : (
        <Text2 color="danger">Connected: false</Text2>
      )}
    </Well>
  );
};

export const ConnectorBlock = ({ service }: { service: WalletService }) => {
  const { isConnected, connect, disconnect } = useEmbeddedWallet();
  // Read from the service passed in, not from the hook above, so this status can differ from
  // `isConnected` for a moment.
  const { status, user } = useStore(service.state);
  const { showSuccess, failsAs } = useTopToasts();
  const copyAddress = useCopyAddress();

  const connecting = useAsyncAction(connect, { onError: failsAs('Failed to connect') });
  // Tests the service alone, so it bypasses the review and the pending list.
  const sending = useAsyncAction(
    async () => {
      // The button follows `isConnected`, so the service's own status is checked again before a
      // provider is requested.
      if (status !== 'connected') return;
      const provider = await service.getProvider();
      // The answer is awaited inside the text, so the toast appears only once the provider has
      // replied; a rejection goes to `onError` instead.
      showSuccess(`Transaction sent: ${await provider.request(testRequest)}`);
    },
    { onError: failsAs('Send test transaction error') },
  );

  return (
    <Block>
      <EmbeddedWalletState />
      {isConnected ? (
        <>
          <ButtonV2
            title="Copy address"
            variant="secondary"
            onPress={() => user?.wallet && copyAddress(user.wallet.address)}
          />
          <ButtonV2
            title="Send transaction"
            variant="secondary"
            loading={sending.isBusy}
            onPress={sending.run}
          />
          <ButtonV2 title="Disconnect" variant="destructive-outline" onPress={() => disconnect(true)} />
        </>
      ) : (
        <ButtonV2 title="Connect" disabled={connecting.isBusy} onPress={connecting.run} />
      )}
    </Block>
  );
};
