/*
 * Runs the entry step of a swap, where two tokens and an amount are chosen and priced. The swap
 * itself is kept by the parent and changed only through dispatched actions, while the open picker
 * is local state. Pricing is worked out from the swap state above both form and pickers, and the
 * form reads its amounts, errors and button from it. Pressing the button stores the price and
 * moves on to the review.
 */
import { type Dispatch, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Address } from 'viem';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { WalletPosition } from '@/api/records/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { sizes } from '@/components/theme/sizes';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { NumPad } from '@/components/wallet/NumPad';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { Box } from '@/platform/Box';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { useStableHandler } from '@/utilities/hooks';
import { formatError, type SwapError, shareOfBalance } from './formRules';
import { WalletSwapSelectBuyToken, WalletSwapSelectSellToken } from './pickers';
import { SwapPage } from './SwapPage';
import { SwapWarning } from './SwapWarning';
import type { SwapAction, SwapFormState } from './swapState';
import { BuyTokenInput, OrderToggle, SellTokenInput } from './tokenBoxes';
import { usePricing } from './usePricing';

const shares = [25, 50, 75, 100];

/**
 * Fills in a share of the sell balance as the amount. "Max" is no special case: it goes through
 * `shareOfBalance` with 100 like the others do with their percentages.
 */
const QuickSwapSelectors = ({
  sell,
  onChange,
}: {
  sell: WalletPosition;
  onChange: (amount: string) => void;
}) => {
  const { trackEvent } = useAnalytics();
  return (
    <View style={styles.shares}>
      <ClearOfToasts />
      {shares.map(pct => (
        <ButtonV2
          key={pct}
          title={pct === 100 ? 'Max' : `${pct}%`}
          variant="secondary"
          height="sm"
          width="flex1"
          xPadding="sm"
          onPress={() => {
            trackEvent(SharedAmpEvent.PressQuickSwapSelectorPct, { pct });
            onChange(shareOfBalance(sell, pct));
          }}
        />
      ))}
    </View>
  );
};

/**
 * Shows a pricing error and reports it to analytics, on mounting and whenever the code or message
 * changes.
 */
const SwapErrorMessage = ({ error, message }: SwapError) => {
  const { trackEvent } = useAnalytics();
  // An effect event sees the latest `trackEvent` without being a dependency of the effect, so a
  // new function there doesn't report the same error twice.
  const report = useEffectEvent((shown: SwapError) => {
    // Insufficient funds send two events, this one and the general one below.
    if (shown.error === 'INSUFFICIENT_FUNDS')
      trackEvent(SharedAmpEvent.TransactionPreviewInsufficientFunds, { action: 'swap' });
    trackEvent(SharedAmpEvent.SwapWalletQuoteError, shown);
  });
  // Depends on the two values rather than on an object holding them, which would be new on each
  // render and report again each time.
  useEffect(() => report({ error, message }), [error, message]);

  return <SwapWarning text={formatError({ error, message })} maxLines={2} />;
};

type Props = { state: SwapFormState; dispatch: Dispatch<SwapAction>; takerAddress: Address };

/**
 * The form gets finished pricing in place of the taker address, since the price is requested one
 * level up.
 */
type FormProps = Omit<Props, 'takerAddress'> & {
  pricing: ReturnType<typeof usePricing>;
  openPicker: (side: 'sell' | 'buy') => void;
};

const Form = ({ state: { sell, buy, sellAmount, positions }, dispatch, pricing, openPicker }: FormProps) => {
  const { batch } = useNavigationMethods();
  const { price, error, insufficientBalance, isCurrent, button } = pricing;
  // Above the number pad of a phone on its side, an error would cover the amounts.
  const isLow = useWindowDimensions().height < 450;
  // Built once and placed in one of two spots: above the number pad, or in the scrolling part on a
  // low window.
  const errorMessage = error && <SwapErrorMessage error={error.error} message={error.message} />;
  // The share buttons and the number pad both write through this, so a share replaces what was
  // typed, and typing carries on from the share.
  const setAmount = (amount: string) => dispatch({ type: 'SetSellAmount', sellAmount: amount });
  const review = useStableHandler(() => {
    // Guards the handler itself, whatever state the button is in: nothing moves on without a price
    // or with one that is no longer current.
    if (!price || !isCurrent) return;
    // Debounced like a navigation: "Swap" appears under the same finger.
    batch(() => {
      // The price is stored before the step changes, so the review starts from the price that was
      // current at the press.
      dispatch({ type: 'SetPrice', price });
      dispatch({ type: 'SetStep', step: 'Review' });
    });
  });

  // The buy amount has no change handler. It is read from the price, and is undefined while there
  // is none.
  return (
    <SwapPage
      header={<WalletScreenHeader title="Swap" />}
      controls={
        <>
          {!isLow && errorMessage}
          {sell && <QuickSwapSelectors sell={sell} onChange={setAmount} />}
          <NumPad value={sellAmount} maxDecimals={8} onChange={setAmount} />
        </>
      }
      button={<ButtonV2 title={button.title} disabled={button.disabled} textSize="lg" onPress={review} />}
    >
      <Box>
        <SellTokenInput
          value={sellAmount}
          token={sell}
          insufficientBalance={insufficientBalance}
          onPressSelectToken={() => openPicker('sell')}
        />
        <OrderToggle onPress={() => dispatch({ type: 'Reverse' })} />
        <BuyTokenInput
          value={price?.price.buy.amount}
          price={price?.price.buy.token.price}
          token={buy}
          positions={positions}
          onPressSelectToken={() => openPicker('buy')}
        />
      </Box>
      {isLow && errorMessage}
    </SwapPage>
  );
};

/** The form, or one of its token pickers. The price is kept fresh behind a picker too. */
export const WalletSwap = ({ state, dispatch, takerAddress }: Props) => {
  const [picker, setPicker] = useState<'sell' | 'buy'>();
  // Has to stay above the early returns below, as hooks must run in the same order on each render.
  const pricing = usePricing(state, takerAddress);
  const closePicker = () => setPicker(undefined);
  // Choosing a token also closes the picker. Going back only closes it, so the tokens stay as they
  // were.
  const choose = (action: SwapAction) => {
    dispatch(action);
    closePicker();
  };

  // A picker replaces the form instead of covering it. The typed amount survives that, because it
  // is part of the parent's state and not of the form.
  if (picker === 'sell')
    return (
      <WalletSwapSelectSellToken
        address={takerAddress}
        positions={state.positions}
        selectSellToken={sell => choose({ type: 'SetSell', sell })}
        back={closePicker}
      />
    );
  if (picker === 'buy')
    return (
      <WalletSwapSelectBuyToken
        sellToken={state.sell}
        selectBuyToken={buy => choose({ type: 'SetBuy', buy })}
        back={closePicker}
      />
    );
  return <Form state={state} dispatch={dispatch} pricing={pricing} openPicker={setPicker} />;
};

const styles = StyleSheet.create({
  shares: { flexDirection: 'row', gap: sizes.s2 },
});
