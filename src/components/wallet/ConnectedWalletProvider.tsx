import type { PropsWithChildren } from 'react';
import { webOrigin } from '@/settings';
import type { RequesterContext } from '@/wallet/adapter';
import { InnerConnectedWalletProvider } from '@/wallet/ConnectedWallet';
import { SelectPreferredWalletProvider, useSelectPreferredWallet } from './choice/SelectPreferredWallet';
import { EmbeddedWalletProvider } from './review/EmbeddedWalletProvider';

const appContext: RequesterContext = {
  domain: new URL(webOrigin).hostname,
  iconUrl: `${webOrigin}/favicon.ico`,
};

const WithChooser = ({ children }: PropsWithChildren) => {
  const { selectPreferredWallet } = useSelectPreferredWallet();
  return (
    <InnerConnectedWalletProvider selectPreferredWallet={selectPreferredWallet}>
      {children}
    </InnerConnectedWalletProvider>
  );
};

/**
 * Wraps each place where an outside party may use the wallet, and names that party in the review sheet. Requests
 * that still wait for the user when it unmounts are rejected.
 */
export const ConnectedWalletProvider = ({
  context = appContext,
  children,
}: PropsWithChildren<{ context?: RequesterContext }>) => (
  <SelectPreferredWalletProvider>
    <EmbeddedWalletProvider context={context}>
      <WithChooser>{children}</WithChooser>
    </EmbeddedWalletProvider>
  </SelectPreferredWalletProvider>
);
