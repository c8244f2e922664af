/*
 * Shows the current recovery address and, where a change is allowed, takes a new one and submits
 * it. The fetched record decides which block appears: progress of a pending change, a notice that
 * no change is possible, or the input field. A submit runs from the header button through a
 * confirmation and a signed request to the waiting screen, which returns here with the outcome in
 * the route parameters. A pending change found in the record on focus opens that waiting screen as
 * well.
 */
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isAddress } from 'viem/utils';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { RecoveryAddress } from '@/api/records/RecoveryAddress';
import {
  useInvalidateRecoveryAddress,
  useRecoveryAddress,
  useUpdateRecoveryAddress,
} from '@/api/users/recoveryAddress';
import { EditableFormField, EditableFormFieldLabel } from '@/components/fields/EditableFormField';
import { EditorPage } from '@/components/fields/EditorPage';
import { useHeaderSubmit } from '@/components/fields/useEditorSubmit';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { openAddress } from '@/platform/openAddress';
import { recoveryAddressHelpUrl, transactionLimitHelpUrl } from '@/settings';
import { describeChangeFailure } from './describeChangeFailure';
import { useAnnounceOutcome, useReturnWithOutcome, useWaitForChange } from './useChangeProgress';

/**
 * A Brimlark address is cut to its last four characters, so one that ends in 89ab reads `Brimlark
 * (0x...89ab)`. Another address is shown in full.
 */
const describeAddress = ({ address, isBrimlarkRecoveryAddress }: RecoveryAddress) => {
  if (!address) return 'No recovery address set';
  return isBrimlarkRecoveryAddress ? `Brimlark (0x...${address.slice(-4)})` : address;
};

/**
 * The answer gates the request: a falsy one ends `askAndSubmit` before anything is signed or sent.
 */
const confirmChange = () =>
  askToConfirm({
    title: 'Are you sure you want to change?',
    message: 'This cannot be undone and requires an onchain action.',
    confirm: 'Change',
    isDestructive: true,
  });

/**
 * Hooks can't be called conditionally, so the polling sits in a component that renders nothing.
 * `PendingChange` mounts it only while this screen has focus, which leaves the following of the
 * change to the waiting screen while that one is on top.
 */
const OutcomeWatcher = ({ id }: { id: string }) => {
  useReturnWithOutcome(id);
  return null;
};

/** For users who have left the waiting screen before the change has ended. */
const PendingChange = ({ id }: { id: string }) => (
  <View style={styles.block}>
    <Text2>Broadcasting your new address. This may take up to 60 seconds.</Text2>
    {useIsFocused() && (
      <OptionalSection>
        <OutcomeWatcher id={id} />
      </OptionalSection>
    )}
  </View>
);

const NoChange = () => (
  <View style={styles.block}>
    <Text2>You cannot change your recovery address with Brimlark.</Text2>
    <Link title="Learn more" onPress={() => openAddress(transactionLimitHelpUrl)} />
  </View>
);

/**
 * Holds the typed address and wires its submit to the header button. `onRequested` receives the
 * change id from the response and is awaited as the last step of the submit.
 */
const useNewAddress = (
  canChange: boolean,
  onRequested: (recoveryAddressChangeId: string) => Promise<void>,
) => {
  const [to, setTo] = useState('');
  const { signDigest } = useWallet();
  const updateRecoveryAddress = useUpdateRecoveryAddress();
  const refreshRecoveryAddress = useInvalidateRecoveryAddress();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  // A reached limit or a predicted revert goes to analytics and a toast, but not to `trackError`,
  // because `failure.error` is set for unexpected failures only. The returned function hides this
  // one toast by its id.
  const onError = (cause: unknown) => {
    const failure = describeChangeFailure(cause);
    if (failure.error) trackError(new Error(failure.message, { cause }));
    trackEvent(MobileAmpEvent.SubmitRecoveryAddressChangeFailed, { toAddress: to, ...failure });
    const toastId = toast.show(failure.message, { type: 'danger' });
    // If only the response was lost, the record now names the change as pending.
    void refreshRecoveryAddress();
    return () => toast.hide(toastId);
  };
  const { run: submit, isBusy } = useAsyncAction(
    async (confirmed: string) => {
      const { recoveryAddressChangeId } = await updateRecoveryAddress({ to: confirmed, signDigest });
      // Cleared only after the request has succeeded, so a refused address stays in the field for
      // another try.
      setTo('');
      trackEvent(MobileAmpEvent.SubmitRecoveryAddressChange, { toAddress: confirmed });
      // Uses the id from the response, so the waiting screen can open before a refetched record
      // names the change.
      await onRequested(recoveryAddressChangeId);
    },
    { onError },
  );
  // `to` is the value from the render in which the button was pressed, so the address that is sent
  // is the one the field held when the question was asked.
  const { run: askAndSubmit } = useAsyncAction(async () => (await confirmChange()) && submit(to));
  // `isAddress` wants `0x` and 40 hex digits, 42 characters in all, which is also the field's
  // `maxLength`. An empty or half-typed field therefore keeps the button disabled.
  useHeaderSubmit({ disabled: !canChange || !isAddress(to), loading: isBusy, onPress: askAndSubmit });
  return { to, setTo, isBusy };
};

const EditRecoveryAddressScreenContent = ({ route: { params } }: ScreenProps<'EditRecoveryAddress'>) => {
  const { recoveryAddress } = useRecoveryAddress().data.result;
  const { pendingChangeId } = recoveryAddress;
  // A pending change blocks another one even if the record still says `canChange`. This keeps the
  // three blocks below exclusive: with a pending id only the progress shows, without one either
  // the notice or the field does.
  const canChange = recoveryAddress.canChange && !pendingChangeId;
  const waitForChange = useWaitForChange(pendingChangeId);
  const { to, setTo, isBusy } = useNewAddress(canChange, waitForChange);
  // `params` names a succeeded or a failed change after the waiting has ended. With neither id,
  // nothing is announced.
  useAnnounceOutcome(params);
  return (
    <EditorPage>
      <View style={styles.block}>
        <EditableFormFieldLabel label="Current address" />
        <Text2 size="lg" selectable>
          {describeAddress(recoveryAddress)}
        </Text2>
      </View>
      {pendingChangeId && <PendingChange key={pendingChangeId} id={pendingChangeId} />}
      {!pendingChangeId && !recoveryAddress.canChange && <NoChange />}
      {canChange && (
        <EditableFormField
          label="New address"
          placeholder="0x..."
          value={to}
          onChangeText={setTo}
          maxLength={42}
          autoCapitalize="none"
          autoCorrect={false}
          multiline
          editable={!isBusy}
        />
      )}
      <View style={styles.foot}>
        <Link title="Learn about recovery" size="lg" onPress={() => openAddress(recoveryAddressHelpUrl)} />
      </View>
    </EditorPage>
  );
};

export const EditRecoveryAddressScreen = buildScreen(
  { name: 'EditRecoveryAddress', avoidKeyboard: true },
  EditRecoveryAddressScreenContent,
);

const styles = StyleSheet.create({
  block: { gap: sizes.s2, marginBottom: sizes.s3 },
  foot: { marginTop: 'auto', alignSelf: 'center', paddingVertical: sizes.s3 },
});
