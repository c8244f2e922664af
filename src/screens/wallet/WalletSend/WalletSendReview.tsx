/*
 * Gives the user a last look at a payment before it is sent: amount, receiver, chain, fees and
 * warnings. The transaction arrives already built, and a gas estimate for it supplies the fee text
 * and the limits. Pressing Send merges those limits into the transaction and passes it to the
 * parent's send. Until there are limits and the details are confirmed, the button stays disabled.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { WalletPosition } from '@/api/records/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { useGuardedChange, useGuardedRise } from '@/components/buttons/useTapGuard';
import { Avatar } from '@/components/images/Avatar';
import { SkeletonPlaceholder } from '@/components/states/SkeletonPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { CircleIconBadge } from '@/components/wallet/CircleIconBadge';
import { FeeWarning } from '@/components/wallet/FeeWarning';
import { PaperPlaneIcon } from '@/components/wallet/icons';
import { feeText } from '@/components/wallet/review/texts';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { WalletWarning } from '@/components/wallet/WalletWarning';
import { usePop } from '@/routing/useNavigationMethods';
import { formatDecimal } from '@/utilities/dollars';
import { formatNumPadValue, quantityToAmountText } from '@/wallet/amountText';
import { useEstimateGasQuery } from '@/wallet/fees/useEstimateGasQuery';
import { tokenAnalyticsName } from '@/wallet/positions';
import { tokenQuantityToUsdFloat } from '@/wallet/tokenAmounts';
import type { PricedTxData, SendTarget, TxData } from '@/wallet/transactions/buildSend';
import { partsOf } from '@/wallet/transactions/samePayment';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import { usePaymentRepeatText } from '@/wallet/transactions/useRepeatText';
import { DetailRows } from '../DetailRows';
import { unitsOf } from './amountEntry';
import { LargeAmount } from './LargeAmount';
import { isNamed, targetLabel } from './targetRows';

export type Payment = { target: SendTarget; position: WalletPosition; quantity: bigint };

const DetailsPanel = ({
  target,
  chainName,
  fee,
}: {
  target: SendTarget;
  chainName: string;
  /**
   * Undefined while there is nothing to tell yet, which shows a placeholder in its row.
   */
  fee?: string;
}) => {
  const viewer = useCurrentUser_UNSAFE();
  const pfpUrl = target.type === 'user' ? target.user.pfp?.url : undefined;
  // Decides how the receiver is shown: by label if there is a name, otherwise by the full address,
  // marked as whole so that each character can be compared.
  const hasName = isNamed(target, viewer);
  return (
    <DetailRows
      rows={[
        {
          label: 'To',
          // Look-alike addresses are cheap.
          text: hasName ? targetLabel(target, viewer) : target.address,
          isWhole: !hasName,
          before: !!pfpUrl && <Avatar pfpUrl={pfpUrl} diameter={20} />,
        },
        { label: 'Chain', text: chainName },
        fee === undefined
          ? { label: 'Fees', before: <SkeletonPlaceholder style={styles.fee} /> }
          : { label: 'Fees', text: fee },
      ]}
    />
  );
};

type Props = Payment & {
  txData: TxData;
  /** The receiver's address is known to be the current one, and the token's decimals to be right. */
  isConfirmed: boolean;
  warning?: string;
  back: () => void;
  /**
   * Gets the transaction with its limits, and a callback to run when the sending starts.
   */
  send: (txData: PricedTxData, onStart: () => void) => unknown;
};

export const WalletSendReview = (props: Props) => {
  const { target, position, quantity, txData, isConfirmed, warning, back, send } = props;
  const { trackEvent } = useAnalytics();
  const pop = usePop();
  const { chain, account, to, data, value } = txData;
  // Estimates with the same fields that will be sent, so a changed receiver or amount asks for a
  // new estimate.
  const fee = useEstimateGasQuery({ chainId: chain.id, account, to, data, value });
  const { limits } = fee;
  const underWayText = useUnderWayText('payment', partsOf(txData));
  // Both hooks run on every render, and the repeat text wins if both have something to say. The
  // two share one warning, so they never show together.
  const repeatText = usePaymentRepeatText(chain.id, txData) ?? underWayText;
  const amount = { quantity, ...unitsOf(position) };
  // The full quantity as text, such as 1.5 for 1500000 with 6 decimals. It is also part of the key
  // that is guarded below.
  const amountText = formatNumPadValue(quantityToAmountText(quantity, amount.decimals));
  // The key joins the amount and the address, so a change in either makes a new string. Lower case
  // keeps a mere difference in the address's checksum capitals from counting as a change.
  useGuardedChange(`${amountText} ${target.address.toLowerCase()}`);
  useGuardedRise(fee.estimatedFeeEth);

  // Handed to send as its onStart and not called on the press itself, so a press alone isn't
  // tracked as a payment.
  const trackSend = () =>
    trackEvent(SharedAmpEvent.SendWalletTransaction, {
      chainId: chain.id,
      target: target.type,
      token: tokenAnalyticsName({ ...position, chainId: chain.id }),
      usdValue: tokenQuantityToUsdFloat({ ...amount, round: true }),
    });

  // The fee text is passed on once there is a fee or the estimate says that the transaction would
  // fail; before that the row keeps its placeholder. With insufficient funds, Cancel replaces Send
  // altogether and leaves the screen. The check of the limits inside onPress repeats the disabled
  // condition, because the compiler needs it before they can be spread and a press without them
  // must send nothing.
  return (
    <>
      <WalletScreenHeader title="Review" onBackCallback={back} />
      <ScrollView contentContainerStyle={styles.page}>
        <View style={styles.amount}>
          <CircleIconBadge Icon={PaperPlaneIcon} size="80" variant="lightPurple" style={styles.badge} />
          <LargeAmount amount={amountText} unit={position.symbol} />
          <Text2 color="muted" numberOfLines={1}>
            {formatDecimal(tokenQuantityToUsdFloat(amount))}
          </Text2>
        </View>
        <FeeWarning fee={fee} action="send" />
        {!!warning && <WalletWarning text={warning} />}
        {!!repeatText && <WalletWarning text={repeatText} />}
        <DetailsPanel
          target={target}
          chainName={chain.name}
          fee={fee.estimatedFeeEth || fee.wouldFail ? feeText(fee, undefined, chain.id) : undefined}
        />
      </ScrollView>
      {fee.insufficientFunds ? (
        <ButtonV2 title="Cancel" textSize="lg" margin={sizes.s4} onPress={() => pop()} />
      ) : (
        <GuardedButton
          title={isConfirmed ? 'Send' : 'Confirming details'}
          textSize="lg"
          margin={sizes.s4}
          disabled={!limits || !isConfirmed}
          onPress={() => limits && send({ ...txData, ...limits }, trackSend)}
        />
      )}
    </>
  );
};

/**
 * The amount grows into the spare height, so the warnings and details sit at the bottom of a tall
 * screen, and the page scrolls when they don't fit.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingHorizontal: sizes.s4, gap: sizes.s3 },
  amount: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s1 },
  badge: { marginBottom: sizes.s3 },
  fee: { width: 54, height: 16, borderRadius: 4 },
});
