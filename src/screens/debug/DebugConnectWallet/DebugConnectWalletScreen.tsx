/*
 * Lets an admin pick a wallet, try it out and undo the choices stored along the way. The wallet
 * comes from the connected wallet context and is handed to WalletInformation once it is
 * initialized. The reset buttons share one component that runs an async reset and then confirms it
 * with a toast.
 */
import { useSetUserPreferences } from '@/api/settings/userPreferences';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useSelectPreferredWallet } from '@/components/wallet/choice/SelectPreferredWallet';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useConnectedWallet } from '@/wallet/ConnectedWallet';
import { AdminWallet, Block, Column } from '../walletParts';
import { WalletInformation } from './WalletInformation';

const ResetButton = ({
  title,
  reset,
  done,
}: {
  title: string;
  /**
   * Must settle only when the work is over, because the button's busy state and the toast both
   * follow this promise.
   */
  reset: () => Promise<unknown>;
  done: string;
}) => {
  const toast = useRootToast();
  const { run, isBusy } = useAsyncAction(async () => {
    // A rejected reset leaves before the toast, so `done` is shown only after success.
    await reset();
    toast.show(done);
  });
  return <ButtonV2 title={title} variant="secondary" loading={isBusy} onPress={run} />;
};

const ConnectWallet = () => {
  const { wallet } = useConnectedWallet();
  const { selectPreferredWallet, setPreferredWallet } = useSelectPreferredWallet();
  const setUserPreferences = useSetUserPreferences();

  // Shared by two buttons: one runs it alone, the other as the first part of clearing the wallet
  // state.
  const resetRiskAcknowledgement = () =>
    setUserPreferences({ preferences: { ackFrameTransactionRisks: false } });
  const clearWalletState = async () => {
    // The preference is written first. If that fails, the error ends the function here and the
    // wallet stays connected.
    await resetRiskAcknowledgement();
    wallet.disconnect().catch(trackError);
  };

  return (
    <Column>
      <Block title="Connect Wallet">
        <ButtonV2
          title="Choose Preferred Wallet"
          onPress={() => void selectPreferredWallet().catch(logInDevOnly)}
        />
        {wallet.isInitialized && <WalletInformation wallet={wallet} />}
      </Block>
      <Divider />
      <Block title="Frame transactions">
        <ResetButton
          title="Reset frame transactions risk ack"
          reset={resetRiskAcknowledgement}
          done="Successfully reset"
        />
        <ResetButton title="Clear all wallet state" reset={clearWalletState} done="Cleared wallet state" />
        <ResetButton
          title="Clear preferred wallet"
          reset={() => setPreferredWallet()}
          done="Cleared. Restart to choose wallet."
        />
      </Block>
    </Column>
  );
};

/**
 * ConnectWallet is a component of its own so that its hooks run beneath AdminWallet, not beside
 * it.
 */
const DebugConnectWalletScreenContent = () => (
  <AdminWallet>
    <ConnectWallet />
  </AdminWallet>
);

export const DebugConnectWalletScreen = buildScreen(
  { name: 'DebugConnectWallet' },
  DebugConnectWalletScreenContent,
);
