/*
 * Switches and reset buttons for the stored flags that steer the wallet. FlagRow binds a state
 * hook's value and setter to a switch, and ActionRow runs a one-off async action behind a small
 * button. ApplicationStateBlock and DataProviderBlock combine these rows, each reading the flags
 * it shows.
 */
import { useSetUserPreferences, useUserPreferences } from '@/api/settings/userPreferences';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { Textarea } from '@/components/fields/Textarea';
import { Text2 } from '@/components/text/Text2';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useSelectPreferredWallet } from '@/components/wallet/choice/SelectPreferredWallet';
import { useAsyncAction } from '@/errors/useAsyncAction';
import {
  useWalletAddressOverwrite,
  useWalletAltDataProvider,
  useWalletForceGeoRestricted,
  useWalletForceShowRewards,
} from '@/state/walletFlags';
import { setWalletTabNudged } from '@/storage/syncStorage';
import { Block, LabeledRow } from '../walletParts';

/**
 * Takes the whole pair that a flag hook returns. A flag that was never set is undefined and shows
 * as off.
 */
const FlagRow = ({
  label,
  flag: [value = false, setValue],
}: {
  label: string;
  /**
   * The type is borrowed from one flag hook, so any other hook passed here must return a pair of a
   * compatible shape.
   */
  flag: ReturnType<typeof useWalletAltDataProvider>;
}) => <SwitchRow label={label} value={value} onChange={setValue} />;

/**
 * Several rows share the title "Reset", so the row's label is also given to the button for screen
 * readers.
 */
const ActionRow = ({
  label,
  title = 'Reset',
  disabled,
  action,
}: {
  label: string;
  title?: string;
  disabled?: boolean;
  /**
   * Must return a promise, which is why the synchronous badge setter is wrapped in an async
   * function below.
   */
  action: () => Promise<unknown>;
}) => {
  const { run, isBusy } = useAsyncAction(action);
  return (
    <LabeledRow label={label}>
      <ButtonV2
        title={title}
        accessibilityLabel={label}
        variant="secondary"
        height="sm"
        disabled={disabled || isBusy}
        onPress={run}
      />
    </LabeledRow>
  );
};

/**
 * Used both as visible text and as the field's accessibility label, so the two cannot drift apart.
 */
const overwriteLabel = 'Wallet address overwrite (read-only)';

export const ApplicationStateBlock = () => {
  const toast = useRootToast();
  const { preferredWallet, setPreferredWallet } = useSelectPreferredWallet();
  // Read without a loading check, so this relies on the preferences being there whenever the block
  // renders.
  const { showWalletIntro } = useUserPreferences().data.result.preferences;
  const setUserPreferences = useSetUserPreferences();
  const geoRestricted = useWalletForceGeoRestricted();
  const showRewards = useWalletForceShowRewards();
  // An unset overwrite is undefined; the default keeps the text field controlled. Emptying the
  // field stores undefined again, so an empty string is never saved as an address.
  const [overwrite = '', setOverwrite] = useWalletAddressOverwrite();

  const clearPreferredWallet = async () => {
    // Called without an argument to clear the choice. The toast waits for it, so a failure is not
    // announced as done.
    await setPreferredWallet();
    toast.show('Cleared preferred wallet', { type: 'generic' });
  };

  // The intro reset is disabled while the flag is already true, as it would change nothing.
  return (
    <Block title="Application State">
      {!!preferredWallet && (
        <ActionRow
          label="Clear preferred wallet"
          title="Clear preferred wallet"
          action={clearPreferredWallet}
        />
      )}
      <ActionRow
        label='Reset "Wallet Intro" flag'
        disabled={showWalletIntro}
        action={() => setUserPreferences({ preferences: { showWalletIntro: true } })}
      />
      <ActionRow
        label="Reset red badge on bottom tab flag"
        action={async () => setWalletTabNudged({ nudged: false })}
      />
      <FlagRow label="Force show geo restricted" flag={geoRestricted} />
      <FlagRow label='Force show "fund your wallet to earn rewards"' flag={showRewards} />
      <Text2 color="muted">{overwriteLabel}</Text2>
      <Textarea
        accessibilityLabel={overwriteLabel}
        numberOfLines={1}
        autoCapitalize="none"
        spellCheck={false}
        value={overwrite}
        onChangeText={text => setOverwrite(text || undefined)}
      />
    </Block>
  );
};

export const DataProviderBlock = () => {
  const altDataProvider = useWalletAltDataProvider();
  return (
    <Block title="Data provider">
      <FlagRow label="Use alternative provider" flag={altDataProvider} />
    </Block>
  );
};
