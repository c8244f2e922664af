/*
 * Shows one transaction that is still under way, with buttons to cancel it or speed it up, and a
 * long press to forget it. None of the three acts at once: each sets which sheet is open, and only
 * the sheet's confirmation goes on to forget the record or to send a replacement. The replacement
 * hook allows one run at a time, reports the outcome in a toast and then invalidates the holdings.
 * Both buttons follow its running state.
 */
import { useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ActivityEntry } from '@/api/records/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { PaperPlaneIcon, RepeatIcon } from '@/components/wallet/icons';
import { trackError } from '@/errors/trackError';
import { forgetPendingTransaction, type PendingTransaction } from '@/wallet/pendingTransactions';
import type { ReplacementFees } from '@/wallet/transactions/replacementFees';
import type { Replacement } from '@/wallet/transactions/replaceTransaction';
import { useInvalidateHoldings } from '@/wallet/transactions/useInvalidateHoldings';
import { useWalletAlterTransaction } from '@/wallet/transactions/useWalletAlterTransaction';
import { ActivityTile, ActivityTokenIcon } from './ActivityTokenIcon';
import { getNameFromActivity, getTypeText, pendingNameOf } from './entryTexts';
import { type PendingAction, PendingTransactionSheet } from './pendingSheets';

/**
 * The keys are the replacement kinds themselves, so the kind that was sent also picks its texts.
 */
const toasts = {
  cancel: {
    failed: 'Failed to cancel transaction',
    tooLate: 'Cancellation aborted, transaction was confirmed',
    done: 'Transaction cancelled',
  },
  'speed up': {
    failed: 'Failed to speed up transaction',
    tooLate: 'Speed up aborted, transaction was confirmed',
    done: 'Transaction speed up confirmed',
  },
};

/** A replacement runs to its end, and shows its toast, also when the row has gone. */
const useReplacement = (txHash: string) => {
  const toast = useRootToast();
  const { cancelPendingTransaction, speedUpPendingTransaction } = useWalletAlterTransaction();
  const invalidateHoldings = useInvalidateHoldings();
  const [running, setRunning] = useState<Replacement>();
  // The ref closes the gap that the state leaves: setRunning shows only in the next render, so a
  // second call before that would still see nothing running. The state exists for the buttons.
  const isRunning = useRef(false);

  const replace = async (kind: Replacement, fees?: ReplacementFees) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setRunning(kind);
    const send = kind === 'cancel' ? cancelPendingTransaction : speedUpPendingTransaction;
    // Failures are expected inside the result and not as a rejection, since the lock is released
    // only after this line.
    const result = await send(txHash, fees);
    isRunning.current = false;
    setRunning(undefined);

    const show = (text: string, type: string) => toast.show(text, { type, placement: 'top' });
    // Checked in order: a transaction confirmed in the meantime gets a notice, even if the result
    // also carries an error. A result that is neither too late, nor succeeded, nor has an error
    // shows no toast.
    const { failed, tooLate, done } = toasts[kind];
    if (result.isTooLate) show(tooLate, 'notice');
    else if (result.state === 'succeeded') show(done, 'success');
    else if (result.error) {
      // A replacement that was sent and then lost from sight may still be mined.
      show(result.state === 'error-monitoring' ? 'Error tracking transaction' : failed, 'danger');
      trackError(result.error, result);
    }
    // Runs after each outcome, failures included, because the original may have been mined while
    // the replacement was under way.
    invalidateHoldings();
  };

  return { running, replace };
};

/**
 * Stands in until the history lists the transaction and a token icon can be drawn. A send gets the
 * plane and any other known kind the arrows; a misc one shows the icon from its context if it has
 * one. Without metadata it comes down to the letters.
 */
const PendingGlyph = ({ metadata }: { metadata?: PendingTransaction['metadata'] }) => {
  const { colors } = useTheme();
  if (metadata?.type === 'send') return <PaperPlaneIcon color={colors.textMuted} />;
  if (metadata && metadata.type !== 'misc') return <RepeatIcon color={colors.textMuted} />;
  const iconUrl = metadata?.context?.iconUrl;
  if (iconUrl) return <SimplerRemoteImage uri={iconUrl} width={38} height={38} contentFit="contain" />;
  return (
    <Text2 size="sm" weight="semibold" color="faint">
      tx
    </Text2>
  );
};

/**
 * In milliseconds; far longer than a usual long press, so that a row isn't forgotten by accident.
 */
const forgetAfter = 3000;

type Props = { transaction: PendingTransaction; activity?: ActivityEntry };

export const PendingTransactionItem = ({ transaction, activity }: Props) => {
  const { txHash, metadata } = transaction;
  const { running, replace } = useReplacement(txHash);
  // One value for all three actions, so at most one sheet can be open.
  const [sheet, setSheet] = useState<PendingAction>();
  const { width, fontScale } = useWindowDimensions();
  // The limit grows with the font size: at a scale of 1 a screen 400 wide keeps the buttons beside
  // the text, while at 1.5 the limit is 540 and they move below it.
  const isNarrow = width < 360 * fontScale;
  // Missing and misc metadata say nothing useful about the kind, so both read as a plain
  // transaction.
  const type = metadata && metadata.type !== 'misc' ? metadata.type : 'transaction';

  // The sheet closes first, so the row's loading button is visible while the replacement runs.
  // Fees matter only to a replacement; forgetting ignores them.
  const confirm = (action: PendingAction, fees?: ReplacementFees) => {
    setSheet(undefined);
    void (action === 'forget' ? forgetPendingTransaction(txHash) : replace(action, fees));
  };
  // A running replacement disables both buttons, since the two would compete for the same
  // transaction, but only the one that was pressed shows it is loading.
  const buttonOf = (kind: Replacement) =>
    ({
      height: 'sm',
      xPadding: 'sm',
      disabled: !!running,
      loading: running === kind,
      onPress: () => setSheet(kind),
    }) as const;

  return (
    <View style={[styles.row, isNarrow && styles.stacked]} testID="pending-transaction">
      <Press
        style={[styles.summary, !isNarrow && styles.wide]}
        pressedStyle={null}
        delayLongPress={forgetAfter}
        onLongPress={() => setSheet('forget')}
        accessibilityHint="Hold to forget this transaction"
      >
        {activity ? (
          <ActivityTokenIcon item={activity} />
        ) : (
          <ActivityTile>
            <PendingGlyph metadata={metadata} />
          </ActivityTile>
        )}
        <View style={styles.wide}>
          <Text2 weight="medium" numberOfLines={1}>
            {getTypeText(type, 'pending')}
          </Text2>
          <Text2 numberOfLines={1}>
            {activity ? getNameFromActivity(activity) : pendingNameOf(metadata)}
          </Text2>
        </View>
      </Press>
      <View style={styles.buttons}>
        <ButtonV2 title="Cancel" variant="destructive" {...buttonOf('cancel')} />
        <ButtonV2 title="Speed Up" variant="secondary" {...buttonOf('speed up')} />
      </View>
      {sheet && (
        <PendingTransactionSheet
          key={sheet}
          action={sheet}
          transaction={transaction}
          onConfirm={fees => confirm(sheet, fees)}
          onDismiss={() => setSheet(undefined)}
        />
      )}
    </View>
  );
};

/**
 * The summary grows only in the side-by-side layout. Once stacked, the main axis is vertical, and
 * the same flex would act on its height.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', columnGap: sizes.s2, paddingHorizontal: sizes.s4 },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  summary: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 64 },
  wide: { flex: 1 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: sizes.s2 },
});
