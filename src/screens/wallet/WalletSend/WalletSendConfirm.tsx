/*
 * Checks where a chosen payment has to go before it can be reviewed. The receiver's current target
 * is looked up, and the transaction is built for that one, not for the target as it was chosen. If
 * the lookup fails or finds nobody to pay, a message takes the place of the review.
 */
import type { Address } from 'viem';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { Empty } from '@/components/states/Empty';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { formatEthAddress } from '@/utilities/text';
import { buildSend, type PricedTxData } from '@/wallet/transactions/buildSend';
import { targetLabel } from './targetRows';
import { useCurrentTarget } from './useCurrentTarget';
import { type Payment, WalletSendReview } from './WalletSendReview';

type Props = Payment & {
  /** The token's decimals are known from its contract. */
  hasDecimals: boolean;
  account: Address;
  back: () => void;
  send: (txData: PricedTxData, onStart: () => void) => unknown;
};

/** The review of a payment, which goes to the address that its receiver has now. */
export const WalletSendConfirm = (props: Props) => {
  const { account, target: chosen, position, quantity, hasDecimals, back, send } = props;
  const { target, isConfirmed, hasMoved, hasFailed, refetch } = useCurrentTarget(chosen);
  // Taken from the chosen target, so there is a name to show even if the lookup finds no current
  // one.
  const name = targetLabel(chosen, useCurrentUser_UNSAFE());
  // A failed lookup ends here even if a target is at hand, and it alone offers a retry.
  if (!target || hasFailed)
    return (
      <>
        <WalletScreenHeader title="Review" onBackCallback={back} />
        {hasFailed ? (
          <LoadFailureIndicator retry={refetch} />
        ) : (
          <Empty
            justify="start"
            icon="alert"
            message={`${name} no longer has an address that can be paid.`}
          />
        )}
      </>
    );
  // The review and buildSend get the same object, so the payment shown is the one that is built.
  const payment = { target, position, quantity };
  const warning = `${name}'s address has changed. The payment goes to the new one, ${formatEthAddress(target.address)}.`;
  return (
    <WalletSendReview
      {...payment}
      txData={buildSend({ account, ...payment })}
      isConfirmed={isConfirmed && hasDecimals}
      warning={hasMoved ? warning : undefined}
      back={back}
      send={send}
    />
  );
};
