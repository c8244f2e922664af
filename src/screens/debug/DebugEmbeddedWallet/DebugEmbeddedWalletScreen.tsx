/*
 * Starts the embedded wallet service and shows an admin the debug blocks built on it. The service
 * arrives through the shared store, so the content appears when the store changes and not when the
 * promise resolves.
 */
import { useState } from 'react';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useOnMount } from '@/utilities/hooks';
import { useStore } from '@/utilities/store';
import { useEmbeddedWalletCore } from '@/wallet/embedded/RootEmbeddedWallet';
import { AdminWallet, Column } from '../walletParts';
import { ConnectorBlock } from './ConnectorBlock';
import { ApplicationStateBlock, DataProviderBlock } from './FlagBlocks';
import { ScanningBlock } from './ScanningBlock';
import { ServiceBlock } from './ServiceBlock';

const EmbeddedWallet = () => {
  const { state, getService } = useEmbeddedWalletCore();
  const { service, address } = useStore(state);
  const [failure, setFailure] = useState<unknown>();
  // Only the failure is kept from this call, since a successful start is seen through `state`.
  useOnMount(() => void getService().catch(setFailure));

  // Error boundaries do not catch rejected promises, so the error is thrown again while rendering.
  // This must precede the next check, or a failed start would show the loading indicator forever.
  if (failure) throw failure;
  if (!service) return <FullScreenLoadingIndicator debugName="DebugEmbeddedWallet" />;
  return (
    <Column>
      <ConnectorBlock service={service} />
      <Divider />
      <ApplicationStateBlock />
      <Divider />
      <DataProviderBlock />
      <Divider />
      <ServiceBlock service={service} />
      {!!address && (
        <>
          <Divider />
          <ScanningBlock />
        </>
      )}
    </Column>
  );
};

const DebugEmbeddedWalletScreenContent = () => (
  <AdminWallet>
    <EmbeddedWallet />
  </AdminWallet>
);

export const DebugEmbeddedWalletScreen = buildScreen(
  { name: 'DebugEmbeddedWallet' },
  DebugEmbeddedWalletScreenContent,
);
