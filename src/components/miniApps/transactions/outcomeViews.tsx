/*
 * Shows how a transaction ended: sent, canceled or failed. Both exported views fill the shared
 * `Outcome` layout and leave through `onContinue`. They rely on what the caller passes in and
 * don't ask the wallet themselves.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CircleIconBadge, type CircleIconBadgeProps } from '@/components/wallet/CircleIconBadge';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useOnMount } from '@/utilities/hooks';
import { getTransactionExplorerUrl } from '@/wallet/chains';
import { TransactionSuccessIcon, WalletErrorIcon } from '../olderFrames/icons';
import { Body, Choices, Title } from './parts';

type OutcomeProps = Pick<CircleIconBadgeProps, 'Icon' | 'variant'> & {
  title: string;
  text: string;
  onContinue: () => void;
};

/**
 * `Icon` and `variant` are collected in `badge` and passed on to the icon. The children appear
 * between the text and the button.
 */
const Outcome = ({ title, text, onContinue, children, ...badge }: PropsWithChildren<OutcomeProps>) => (
  <Body>
    <View style={styles.centered}>
      <CircleIconBadge {...badge} size="64" />
      <Title text={title} />
      <Text2 color="muted" align="center">
        {text}
      </Text2>
      {children}
    </View>
    <Choices primary={{ title: 'Continue', onPress: onContinue }} />
  </Body>
);

/**
 * `chainId` is the id of the chain, not its key, and serves to find the right explorer.
 */
type SuccessProps = { transactionHash: string; chainId: string; onContinue: () => void };

/**
 * Appears once the wallet has returned a hash. The payment is sent by then but may not be
 * confirmed, hence the wording of the text. Without an explorer address for the chain, the status
 * link is left out.
 */
export const TransactionSuccessBottomSheet = ({ transactionHash, chainId, onContinue }: SuccessProps) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  useOnMount(() => trackEvent(SharedAmpEvent.ViewTxnSent));
  const explorerUrl = getTransactionExplorerUrl({ hash: transactionHash, chainId });

  // Closes the sheet first, so that it isn't still open when the user returns from the explorer.
  // If the explorer can't be opened, the error is tracked and the sheet stays closed.
  const viewStatus = (url: string) => {
    onContinue();
    openAddress(url).catch(trackError);
  };
  // Only the "Continue" button records this event; the status link also closes the sheet, but
  // without it.
  const finish = () => {
    trackEvent(SharedAmpEvent.ClickTxnContinueComplete);
    onContinue();
  };
  return (
    <Outcome
      Icon={TransactionSuccessIcon}
      variant="lightPurple"
      title="Transaction Sent"
      text="Your transaction will confirm shortly."
      onContinue={finish}
    >
      {!!explorerUrl && (
        <Press accessibilityRole="link" onPress={() => viewStatus(explorerUrl)} style={styles.status}>
          <Text2 size="sm" color="muted" style={styles.underlined}>
            View status
          </Text2>
          <Octicons name="link-external" size={10} color={colors.textMuted} />
        </Press>
      )}
    </Outcome>
  );
};

/**
 * `rejected` is true just for the wallet's reason 'user_rejected'. With 'unknown', for example,
 * the view says "Failed", because the user may not have canceled anything.
 */
type WalletErrorProps = { rejected: boolean; onContinue: () => void };

export const WalletErrorBottomSheet = ({ rejected, onContinue }: WalletErrorProps) => (
  <Outcome
    Icon={WalletErrorIcon}
    variant="secondary"
    title={rejected ? 'Canceled' : 'Failed'}
    text={rejected ? 'Canceled in your wallet.' : 'Failed in your wallet.'}
    onContinue={onContinue}
  />
);

/**
 * The minimum height of 32 makes the small status link easier to hit.
 */
const styles = StyleSheet.create({
  centered: { alignItems: 'center', gap: sizes.s2, paddingVertical: sizes.s3 },
  status: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1, minHeight: 32 },
  underlined: { textDecorationLine: 'underline' },
});
