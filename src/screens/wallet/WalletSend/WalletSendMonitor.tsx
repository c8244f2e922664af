/*
 * Shows how a payment is doing once it is on its way. The transaction's state picks a title, a
 * badge and joining words from a table, and the other progress props decide on the advice and a
 * tracking link. The screen keeps no state and follows nothing itself, so it changes when its
 * parent passes new progress.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { ActivitySpinner } from '@/components/wallet/ActivitySpinner';
import { CircleIconBadge, type CircleIconBadgeProps } from '@/components/wallet/CircleIconBadge';
import { AlertIcon, CheckIcon, CrossIcon } from '@/components/wallet/icons';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { usePop } from '@/routing/useNavigationMethods';
import { findChainByKey, getTransactionExplorerUrl } from '@/wallet/chains';
import { formatTokenQuantity } from '@/wallet/tokenAmounts';
import type { SendProgress, TxState } from '@/wallet/transactions/sendTransaction';
import { unitsOf } from './amountEntry';
import { targetLabel } from './targetRows';
import type { Payment } from './WalletSendReview';

/**
 * Without a badge the spinner takes its place, and without joining words the line with the amount
 * and receiver is left out.
 */
type Look = { title: string; badge?: Pick<CircleIconBadgeProps, 'Icon' | 'variant'>; joiningWords?: string };

/**
 * The Record type makes the compiler ask for a look whenever a state is added. The two error
 * states have no joining words, so they say nothing about whether the payment arrived.
 */
const looks: Record<TxState, Look> = {
  pending: { title: 'Sending', joiningWords: 'to' },
  succeeded: { title: 'Sent!', badge: { Icon: CheckIcon, variant: 'success' }, joiningWords: 'was sent to' },
  reverted: {
    title: 'Send failed',
    badge: { Icon: CrossIcon, variant: 'danger' },
    joiningWords: "couldn't be sent to",
  },
  'error-sending': { title: 'Unable to send transaction', badge: { Icon: AlertIcon, variant: 'warn' } },
  'error-monitoring': { title: 'Error tracking transaction', badge: { Icon: AlertIcon, variant: 'warn' } },
};

const inDoubtText = "It may still arrive. Check your wallet's activity before you send it again.";

/**
 * A position carries the chain's key, while the explorer needs its id, so the key is looked up
 * first. The link is drawn only when there is an address to open.
 */
const TrackingLink = ({ hash, chain }: { hash: string; chain: string }) => {
  const url = getTransactionExplorerUrl({ hash, chainId: findChainByKey(chain)?.id ?? '' });
  return (
    <>
      <Text2 color="muted" align="center">
        Use the link below to track.
      </Text2>
      {!!url && (
        <Press
          withHaptic
          accessibilityRole="link"
          hitSlop={hitSlop}
          onPress={() => openAddress(url).catch(trackError)}
        >
          <Text2 color="primary">View transaction</Text2>
        </Press>
      )}
    </>
  );
};

export const WalletSendMonitor = ({
  target,
  position,
  quantity,
  txState,
  txHash,
  isInDoubt,
  reason,
}: Payment & SendProgress) => {
  // Called through an arrow function below, so the press event doesn't become its argument.
  const pop = usePop();
  const viewer = useCurrentUser_UNSAFE();
  const { title, badge, joiningWords } = looks[txState];
  // Losing track of a transaction doesn't stop it, so that state counts as doubt even if the flag
  // isn't set.
  const mayStillArrive = isInDoubt || txState === 'error-monitoring';
  // The doubt goes before the reason, because someone who takes the payment for failed might send
  // it twice.
  const advice = mayStillArrive ? inDoubtText : reason;
  // The quantity is in the token's smallest unit: 1500000 with 6 decimals stands for 1.5 tokens.
  const amount = formatTokenQuantity({ quantity, ...unitsOf(position) });
  // The polite live region lets screen readers announce a new state without interrupting. Close is
  // offered in every state and only leaves the screen; it doesn't cancel a pending transaction.
  return (
    <>
      <View style={styles.status} aria-live="polite">
        {badge ? <CircleIconBadge {...badge} size="80" /> : <ActivitySpinner />}
        <Text2 size="3xl" weight="semibold" align="center" accessibilityRole="header">
          {title}
        </Text2>
        {!!joiningWords && (
          <Text2 weight="medium" align="center">
            {`${amount} ${position.symbol ?? position.name ?? 'unknown'} `}
            <Text2 color="muted">{joiningWords}</Text2>
            {` ${targetLabel(target, viewer)}`}
          </Text2>
        )}
        {!!advice && (
          <Text2 color="muted" align="center">
            {advice}
          </Text2>
        )}
        {txState === 'error-monitoring' && !!txHash && <TrackingLink hash={txHash} chain={position.chain} />}
      </View>
      <ButtonV2
        title="Close"
        variant={txState === 'pending' ? 'secondary' : 'primary'}
        textSize="lg"
        margin={sizes.s4}
        onPress={() => pop()}
      />
    </>
  );
};

/**
 * The status takes all the free height, which keeps the Close button at the bottom.
 */
const styles = StyleSheet.create({
  status: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s3, padding: sizes.s4 },
});
