/*
 * Tells the user what a frame can do with a connected wallet, and keeps their consent in the
 * preferences. `useAckRisks` reads and stores the consent; the component only passes the choice on
 * through `onAck` or `onCancel`, so its parent has to call `ackRisks`.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFetchUserPreferencesThroughCache, useSetUserPreferences } from '@/api/settings/userPreferences';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { connectWalletHelpUrl } from '@/settings';
import { useOnMount } from '@/utilities/hooks';
import { WalletIcon } from '../icons';
import { Body, Choices, Findings, Title, WithHelp } from './parts';

/**
 * A flag that was never set and a failed read both count as no consent, so in doubt the notice is
 * shown once more.
 */
export const useAckRisks = () => {
  const { trackEvent } = useAnalytics();
  const fetchPreferences = useFetchUserPreferencesThroughCache();
  const setPreferences = useSetUserPreferences();
  return {
    /** False when the preferences can't be read. */
    hasAckedRisks: () =>
      fetchPreferences({}).then(
        ({ result }) => !!result.preferences.ackFrameTransactionRisks,
        () => false,
      ),
    // Returns without waiting for the save, so a slow or failed request doesn't hold up the
    // transaction. After a failure the user may be asked again another time.
    ackRisks: () => {
      trackEvent(SharedAmpEvent.AckExerciseCaution);
      setPreferences({ preferences: { ackFrameTransactionRisks: true } }).catch(trackError);
    },
  };
};

export const FrameTransactionAckRisks = ({
  onAck,
  onCancel,
}: {
  /**
   * Nothing in this component holds back a second press, so the parent has to ignore repeated
   * calls.
   */
  onAck: () => void;
  /**
   * Called for the button only. A sheet that is swiped away is the business of the parent's
   * `onDismiss`.
   */
  onCancel: () => void;
}) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  useOnMount(() => trackEvent(SharedAmpEvent.ViewConnectWallet));

  const proceed = () => {
    trackEvent(SharedAmpEvent.ClickConnectWalletContinue);
    onAck();
  };
  const cancel = () => {
    trackEvent(SharedAmpEvent.ClickConnectWalletCancel);
    onCancel();
  };
  return (
    <Body>
      <WithHelp url={connectWalletHelpUrl}>
        <View style={[styles.tile, atoms.roundedLg, { backgroundColor: colors.bgFrameTxLight }]}>
          <WalletIcon size={32} color={colors.bgActionFrameTx} />
        </View>
      </WithHelp>
      <Title text="Connect wallet" />
      <Text2 color="muted">
        When you click the transaction button (<Octicons name="zap" size={14} color={colors.textMuted} />
        ), a frame will be able to:
      </Text2>
      <Findings texts={['Read account balances', 'Suggest onchain actions']} maxHeight={200} />
      <Choices
        primary={{ title: 'Continue', onPress: proceed }}
        secondary={{ title: 'Cancel', onPress: cancel }}
      />
    </Body>
  );
};

const styles = StyleSheet.create({
  tile: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center' },
});
