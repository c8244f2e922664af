/*
 * Shows the user and wallet that one embedded wallet service holds, with buttons to log in, log
 * out and create a wallet. A single state read from the service's store feeds both panels and
 * decides which buttons appear. Failed logins and wallet creations come back as toasts at the top
 * of the screen.
 */
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Well } from '@/components/layout/Well';
import { Text2 } from '@/components/text/Text2';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useStore } from '@/utilities/store';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { useSilentLoginWithVellomire } from '@/wallet/embedded/RootEmbeddedWallet';
import type { ServiceState, WalletService } from '@/wallet/embedded/service';
import { Block } from '../walletParts';
import { useTopToasts } from './useTopToasts';

/**
 * Each line doubles as its React key, so the lines of one panel have to differ from each other.
 */
const Panel = ({ title, lines }: { title: string; lines: string[] }) => (
  <Well>
    <Text2 weight="semibold">{title}</Text2>
    {lines.map(line => (
      <Text2 key={line} size="sm" selectable>
        {line}
      </Text2>
    ))}
  </Well>
);

const PrivyUserState = ({ user }: ServiceState) => (
  <Panel
    title="Privy User"
    lines={
      user
        ? [`User ID: ${user.id}`, `Created: ${new Date(user.createdAt).toLocaleString()}`]
        : ['No user found']
    }
  />
);

const PrivyWalletState = ({ status, user, error }: ServiceState) => {
  // The error check comes first because an error has to show even when there is no user or wallet.
  if (status === 'error') return <Text2 color="danger">Error: {error}</Text2>;
  // A connected status alone isn't enough: the user must also carry a wallet, otherwise nothing is
  // drawn.
  if (status !== 'connected' || !user?.wallet) return null;
  const { recoveryMethod, address, chainId = '' } = user.wallet;
  return (
    <Panel
      title="Privy Wallet"
      lines={[
        `Status: ${status}`,
        `Recovery method: ${recoveryMethod}`,
        `Address: ${address}`,
        `Chain ID: ${chainId}`,
      ]}
    />
  );
};

export const ServiceBlock = ({ service }: { service: WalletService }) => {
  const state = useStore(service.state);
  const { disconnect } = useEmbeddedWallet();
  const { showProblem, failsAs } = useTopToasts();
  const login = useAsyncAction(useSilentLoginWithVellomire(), { onError: failsAs('Failed to SIWV') });
  const creation = useAsyncAction(
    async () => {
      // Reads the status from the store at press time, not from the last render, so a wallet that
      // has appeared since then leads to the toast instead of a second creation.
      if (service.state.get().status === 'not-created')
        await service.createWallet({ recoveryMethod: 'privy' });
      else showProblem('Wallet already created.');
    },
    { onError: failsAs('Privy create wallet error') },
  );

  return (
    <Block title="Privy">
      <PrivyUserState {...state} />
      <PrivyWalletState {...state} />
      <ButtonV2
        title={state.user ? 'Logout' : 'Login'}
        variant="secondary"
        disabled={login.isBusy}
        onPress={state.user ? () => disconnect(true) : login.run}
      />
      {state.user && state.status === 'not-created' && (
        <ButtonV2 title="Create Wallet" loading={creation.isBusy} onPress={creation.run} />
      )}
    </Block>
  );
};
