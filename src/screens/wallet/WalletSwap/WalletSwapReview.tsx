/*
 * Requests a firm quote for the chosen swap and lets the user confirm it. Until that quote is in,
 * the page shows the price handed over by the form. Fees are worked out from the firm quote, and
 * the button needs the quote, the fees and executeSwap together before it can run anything.
 * Shortfalls, delays, refusals and notices about similar transactions compete for one warning
 * line. The token boxes and the header both lead back to the form through the same callback.
 */
import { useIsFocused } from '@react-navigation/native';
import type { SuccessfulSwapQuote, SwapParameters } from '@/api/records/SwapQuote';
import { buildSwapQuoteKey, useSwapQuote } from '@/api/wallet/swaps';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Press } from '@/components/buttons/Press';
import { useGuardedChange } from '@/components/buttons/useTapGuard';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { useBackPress } from '@/platform/useBackPress';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { useHasLasted } from '@/utilities/hooks';
import { findChainByKey } from '@/wallet/chains';
import type { Fees } from '@/wallet/fees/estimateGas';
import { isSameAddress } from '@/wallet/hex';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import { useRepeatText } from '@/wallet/transactions/useRepeatText';
import { DetailsPanel } from './DetailsPanel';
import { isSameShare } from './formRules';
import { SwapPage } from './SwapPage';
import { SwapWarning } from './SwapWarning';
import { feesText, swapFigures } from './swapFigures';
import { OrderToggle, SwapTokenPosition } from './tokenBoxes';
import { useSwapFees } from './useSwapFees';

/**
 * Without executeSwap the page still shows all figures, but its button stays disabled.
 */
type Props = {
  swap: SwapParameters;
  /** Shown until the firm quote arrives. */
  price: SuccessfulSwapQuote;
  /** Why the last quote was not executed. */
  refusal?: string;
  back: () => void;
  /** As the token's contract has it. */
  soldSymbol?: string;
  /** Undefined until the tokens' decimals are known. */
  executeSwap?: (quote: SuccessfulSwapQuote, fees: Fees) => unknown;
};

/** How long a chain may take to answer before the page says that it waits, in milliseconds. */
const usualWait = 5000;

/** No swap follows an approval that is left over from an earlier run of the app. */
const isSameSwap = (
  { metadata, chain }: PendingTransaction,
  { sellChainId, sellToken, sellAmount, buyChainId, buyToken }: SwapParameters,
) => {
  // Other kinds of transaction, and quotes that failed, carry no swap price to compare.
  if (metadata.type !== 'swap' || !metadata.quote.success) return false;
  const { sell, buy } = metadata.quote.price;
  // The amounts needn't be equal. With 62500000 sold earlier, 46875000 is a ratio of 0.75 and
  // counts as the same sale: a press of 25% after the first 25% has left the balance.
  const isSameSale = isSameAddress(sell.token.address, sellToken) && isSameShare(sell.amount, sellAmount);
  // The quote names the buying chain by key and the parameters by id, so the key is looked up
  // first.
  const isSamePurchase =
    isSameAddress(buy.token.address, buyToken) && findChainByKey(buy.token.chain)?.id === buyChainId;
  return isSameSale && isSamePurchase && chain.id === sellChainId;
};

export const WalletSwapReview = ({ swap, price, refusal, back, soldSymbol, executeSwap }: Props) => {
  // The handler is dropped while another screen has the focus, or this page would take a back
  // press meant for that one.
  useBackPress(useIsFocused() ? back : undefined);
  const { batch } = useNavigationMethods();
  const { data, isError, errorUpdateCount } = useSwapQuote({ ...swap, enabled: true });
  // An answer can arrive and still be a failed quote, so data alone doesn't mean that there is
  // something to execute.
  const quote = data?.quote.success ? data.quote : undefined;
  const shown = quote ?? price;
  const { fees, shortfall } = useSwapFees(swap, quote) ?? {};
  // The wait counts from the moment a firm quote is in while the fees or executeSwap are still
  // missing. A slow quote itself doesn't set it.
  const isOverdue = useHasLasted(!!quote && !(fees && executeSwap), usualWait);
  const delay = isOverdue
    ? `This can be confirmed as soon as its ${fees ? 'details are' : 'fee is'} known.`
    : undefined;
  const underWayText = useUnderWayText('swap', buildSwapQuoteKey(swap));
  const repeatText = useRepeatText('swap', pending => isSameSwap(pending, swap));
  // The first text that is set wins. The shortfall leads because it also disables the button; the
  // notices about other transactions come last and don't block the swap.
  const warning = shortfall ?? delay ?? refusal ?? underWayText ?? repeatText;
  const { sell, buy } = shown.price;
  const symbol = soldSymbol ?? sell.token.symbol;
  const { sellAmount, sellValue, buyAmount, buyValue, slippagePct } = swapFigures(shown);
  const feeText = feesText(shown);
  // Joins the figures that the user agrees to into one text, so that a change in any of them
  // changes the value given to the hook.
  useGuardedChange([sellAmount, symbol, buyAmount, feeText].join());
  // The error count doesn't fall back to zero when a retry starts, so after a first failure the
  // title stays at "Quote not found" instead of flipping back on each attempt.
  const isAwaited = !data && !errorUpdateCount;
  // With a quote in hand but no fees or executeSwap yet, the title still says "Confirming price".
  const withoutQuote = isAwaited || quote ? 'Confirming price' : 'Quote not found';

  return (
    <SwapPage
      header={<WalletScreenHeader title="Swap" onBackCallback={back} />}
      controls={warning && <SwapWarning text={warning} />}
      button={
        <GuardedButton
          title={quote && fees && executeSwap ? 'Swap' : withoutQuote}
          textSize="lg"
          disabled={!quote || !fees || !executeSwap || isError || !!shortfall}
          // Debounced like a navigation, or a double tap would land on the monitor's "Close".
          onPress={() => quote && fees && executeSwap && batch(() => executeSwap(quote, fees))}
        />
      }
    >
      <Press withHaptic hitSlop={0} accessibilityHint="Goes back to change the swap" onPress={back}>
        <SwapTokenPosition
          label="You Pay"
          token={{ ...sell.token, symbol }}
          amount={sellAmount}
          value={sellValue}
        />
        <OrderToggle />
        <SwapTokenPosition
          label="You Receive"
          token={buy.token}
          amount={buyAmount}
          value={buyValue}
          address={swap.buyToken}
        />
      </Press>
      <DetailsPanel chain={sell.token.chain} slippagePct={slippagePct} fees={feeText} />
    </SwapPage>
  );
};
