/*
 * Asks for confirmation before a pending transaction is forgotten, cancelled or sped up. A table
 * holds the wording and look of each sheet, and its keys double as the type of the action. For
 * cancelling and speeding up, a hook estimates the fees of the replacement, and the sheet shows
 * them as text and passes the same estimate's fees to onConfirm. Nothing here removes or sends a
 * transaction; that is left to the caller.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { useGuardedRise } from '@/components/buttons/useTapGuard';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { CircleIconBadge } from '@/components/wallet/CircleIconBadge';
import { feeText } from '@/components/wallet/review/texts';
import { type PendingTransaction, useWalletPendingTransactions } from '@/wallet/pendingTransactions';
import type { ReplacementFees } from '@/wallet/transactions/replacementFees';
import {
  type SpeedUpFeeEstimate,
  useWalletAlterTransaction,
} from '@/wallet/transactions/useWalletAlterTransaction';
import { DetailRows } from '../../DetailRows';

const SlashIcon = (props: GlyphProps) => <Octicons name="circle-slash" {...props} />;
const RocketIcon = (props: GlyphProps) => <Octicons name="rocket" {...props} />;

/**
 * The const assertion keeps each variant a literal type, so a sheet's badge and confirm objects
 * can be spread straight into the components' props. The forget sheet spells out its undefined
 * badge so that the property can be read from whichever sheet is picked.
 */
const sheets = {
  forget: {
    name: 'forget-transaction',
    badge: undefined,
    title: 'Forget transaction',
    text: 'This will remove the pending transaction from Brimlark. You will no longer be able to cancel or speed up the transaction within Brimlark.',
    dismiss: 'Close',
    confirm: { title: 'Forget transaction', variant: 'destructive' },
  },
  cancel: {
    name: 'cancel-transaction',
    badge: { Icon: SlashIcon, variant: 'danger' },
    title: 'Cancel transaction',
    text: "You're replacing your pending transaction with a no-op transaction. Your original transaction may still confirm first.",
    dismiss: 'Close',
    confirm: { title: 'Cancel transaction', variant: 'destructive' },
  },
  'speed up': {
    name: 'speedup-transaction',
    badge: { Icon: RocketIcon, variant: 'lightPurple' },
    title: 'Speed up transaction',
    text: 'This will attempt to speed up your current transaction. It requires submitting another transaction.',
    dismiss: 'Cancel',
    confirm: { title: 'Confirm', variant: 'primary' },
  },
} as const;

export type PendingAction = keyof typeof sheets;

const useAdditionalFees = ({ txHash, chain }: PendingTransaction, isWanted: boolean) => {
  const { estimateSpeedUpGas } = useWalletAlterTransaction();
  // The estimate waits until the list of pending transactions holds something, and runs again when
  // the length of the list changes.
  const { length } = useWalletPendingTransactions().pendingTransactions;
  const [shown, setShown] = useState<{ text: string } & Partial<SpeedUpFeeEstimate>>({
    text: 'Estimating...',
  });
  // As an effect event it reads the latest hash and chain without being a dependency, so a new
  // transaction object on a later render doesn't start another estimate.
  const estimate = useEffectEvent(async () => {
    const found = await estimateSpeedUpGas(txHash);
    // The state is replaced as a whole. If no estimate was found, the fees of an earlier one go
    // too, so the text and the fees belong to the same result.
    setShown({ text: feeText(found ?? {}, undefined, chain.id), ...found });
  });
  useEffect(() => {
    if (isWanted && length) void estimate();
  }, [isWanted, length]);
  useGuardedRise(shown.estimatedFeeEth);
  return shown;
};

type Props = {
  action: PendingAction;
  transaction: PendingTransaction;
  /** Gets the fees that were shown. */
  onConfirm: (fees?: ReplacementFees) => void;
  onDismiss: () => void;
};

/**
 * The fees given to onConfirm can be undefined: forgetting never has any, and the other two have
 * none until an estimate arrives.
 */
export const PendingTransactionSheet = ({ action, transaction, onConfirm, onDismiss }: Props) => {
  const { name, badge, title, text, dismiss, confirm } = sheets[action];
  const hasFees = action !== 'forget';
  // Hooks can't be called conditionally, so this one runs for forgetting as well, and the flag
  // keeps it from estimating.
  const shown = useAdditionalFees(transaction, hasFees);
  // Side by side, the long titles would be cut off.
  const { width: windowWidth, fontScale } = useWindowDimensions();
  // The room the titles need grows with the user's text size. At a scale of 1 the buttons stack
  // below a width of 360, at 1.5 below 540, so a window 400 wide stacks them only in the second
  // case.
  const isStacked = windowWidth < 360 * fontScale;
  const width = isStacked ? 'full' : 'flex1';
  return (
    <AutoDisplayingBottomSheetModal name={name} onDismiss={onDismiss}>
      <BottomSheetContentContainer style={styles.content}>
        <View style={styles.row}>
          {badge && <CircleIconBadge {...badge} size="40" />}
          <Text2 size="xl" weight="semibold" accessibilityRole="header">
            {title}
          </Text2>
        </View>
        <Text2 color="muted">{text}</Text2>
        {hasFees && <DetailRows rows={[{ label: 'Additional fees', text: shown.text }]} />}
        <View style={isStacked ? styles.stack : styles.row}>
          <ButtonV2 title={dismiss} variant="secondary" width={width} xPadding="sm" onPress={onDismiss} />
          <GuardedButton {...confirm} width={width} xPadding="sm" onPress={() => onConfirm(shown.fees)} />
        </View>
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

/**
 * The dismiss button is rendered first, so the reversed column puts the confirm button on top when
 * they are stacked.
 */
const styles = StyleSheet.create({
  content: { gap: sizes.s4 },
  stack: { flexDirection: 'column-reverse', gap: sizes.s2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
});
