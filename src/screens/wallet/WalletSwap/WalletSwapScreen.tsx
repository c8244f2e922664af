/*
 * Takes the user from connecting a wallet to watching the swap. Restricted regions are turned away
 * first, then a wallet address is needed, and only then are holdings loaded and the execution set
 * up. The form's state lives in a reducer below the execution, so typing redraws the steps without
 * rerunning the reads above. SwapSteps chooses the page: an execution that has a state shows the
 * monitor, a priced form at the review step shows the review, and anything else shows the form.
 */
import { type PropsWithChildren, useEffect, useEffectEvent, useReducer, useState } from 'react';
import type { Address } from 'viem';
import type { SwapToken } from '@/api/records/QuibEmbeds';
import type { SwapParameters, SwapTokenRecord } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { useWalletPositions } from '@/api/wallet/holdings';
import { useSwapToken } from '@/api/wallet/swaps';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ConnectWallet } from '@/components/wallet/ConnectWallet';
import { WalletNotAvaiableInRegion } from '@/components/wallet/WalletNotAvaiableInRegion';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { useHoldingsParameters } from '@/wallet/positions';
import { useTokenFacts } from '@/wallet/rpc/tokenDecimals';
import { useExecuteSwap } from '@/wallet/swap/useExecuteSwap';
import { sentNotice } from '@/wallet/transactions/useSendTransaction';
import { modalInsets } from '../modalInsets';
import { swapParametersOf } from './formRules';
import { initialSwapState, swapReducer } from './swapState';
import { WalletSwap } from './WalletSwap';
import { WalletSwapMonitor } from './WalletSwapMonitor';
import { WalletSwapReview } from './WalletSwapReview';

/**
 * intendedBuy stays undefined until the token's record has loaded, even if the route names one.
 */
type SwapProps = { takerAddress: Address; intendedBuy?: SwapTokenRecord };

type StepsProps = SwapProps & {
  positions: WalletPosition[];
  isFetchedAfterMount: boolean;
  execution: ReturnType<typeof useExecuteSwap>;
};

const useSwapState = ({ positions, isFetchedAfterMount, intendedBuy }: StepsProps) => {
  // initialSwapState runs on the first render only, so later positions reach the form solely
  // through the SetPositions action.
  const [state, dispatch] = useReducer(swapReducer, positions, initialSwapState);

  // The cached positions can be a day old, so the form takes the first refresh. Later ones don't move it.
  const takePositions = useEffectEvent(() => dispatch({ type: 'SetPositions', positions }));
  // Depends on the flag alone. The effect event reads the newest positions when it fires, so a new
  // array from a later refresh doesn't dispatch again.
  useEffect(() => {
    if (isFetchedAfterMount) takePositions();
  }, [isFetchedAfterMount]);

  // Only once: a refetched record must not replace a token that the user has chosen since.
  const takeIntent = useEffectEvent(() => {
    // A token picked while the record was still loading wins over the intended one.
    if (intendedBuy && !state.buy) dispatch({ type: 'SetBuy', buy: intendedBuy });
  });
  useEffect(() => {
    if (intendedBuy) takeIntent();
  }, [intendedBuy]);

  return [state, dispatch] as const;
};

const SwapSteps = (props: StepsProps) => {
  const { takerAddress } = props;
  const [state, dispatch] = useSwapState(props);
  const sold = useTokenFacts(state.sell);
  const bought = useTokenFacts(state.buy);
  const { executeSwap, quote, swapState, approvalTxHash, swapTxHash, refusal, clearRefusal } =
    props.execution;

  // Checked before the step, because the form still stands at 'Review' while the swap runs.
  // Testing the step first would keep the review on screen.
  if (quote && swapState)
    return (
      <WalletSwapMonitor
        quote={quote}
        swapState={swapState}
        approvalTxHash={approvalTxHash}
        swapTxHash={swapTxHash}
      />
    );
  // The review needs a price to show before its own firm quote arrives, so without one the form
  // stays.
  if (state.step === 'Review' && state.price) {
    // swapParametersOf leaves ids and addresses undefined for tokens that aren't chosen, so the
    // cast relies on the review step being reached with both.
    const swap = swapParametersOf(state, takerAddress) as SwapParameters;
    // Undefined until the decimals of both tokens are known. That leaves executeSwap undefined
    // below, which keeps the review's button disabled.
    const decimals = sold && bought && { sellDecimals: sold.decimals, buyDecimals: bought.decimals };
    return (
      <WalletSwapReview
        swap={swap}
        price={state.price}
        refusal={refusal}
        back={() => {
          // Otherwise the reason for an earlier refusal would greet the user at the next review.
          clearRefusal();
          dispatch({ type: 'SetStep', step: 'Landing' });
        }}
        soldSymbol={sold?.symbol}
        executeSwap={decimals && ((firm, fees) => executeSwap(firm, { ...swap, ...decimals, fees }))}
      />
    );
  }
  return <WalletSwap state={state} dispatch={dispatch} takerAddress={takerAddress} />;
};

/** Holds the reads above the form's state, so that a key press doesn't run them. */
const ConnectedSwap = (props: SwapProps) => {
  const params = useHoldingsParameters(props.takerAddress);
  const { data, isFetchedAfterMount } = useWalletPositions({ params });
  const toast = useRootToast();
  // Held here, above the steps, so that moving between form, review and monitor doesn't reset the
  // execution. The first callback reports a failure, with or without a reason; the second one
  // shows the notice for a sent swap.
  const execution = useExecuteSwap(
    (reason = '') => toast.show(`Unable to swap. ${reason}`, { type: 'danger', duration: 10_000 }),
    () => toast.show(...sentNotice('swap')),
  );
  return (
    <SwapSteps
      {...props}
      positions={data.positions}
      isFetchedAfterMount={isFetchedAfterMount}
      execution={execution}
    />
  );
};

/** Keeps the last address while the wallet reconnects, or a swap under way would lose its monitor. */
const useTakerAddress = () => {
  const { address } = useEmbeddedWallet();
  const [known, setKnown] = useState(address);
  // Setting state while rendering makes React render again at once with the new address. The
  // comparison stops that from looping, and a missing address is ignored, so the last known one
  // stays.
  if (address && address !== known) setKnown(address);
  return known;
};

const WithHeader = ({ children }: PropsWithChildren) => (
  <>
    <WalletScreenHeader title="Swap" />
    {children}
  </>
);

const Swap = ({ buy }: { buy?: SwapToken }) => {
  const takerAddress = useTakerAddress();
  // The token is looked up only if the route names one. The form doesn't wait for the answer,
  // which is taken in when it arrives.
  const intendedBuy = useSwapToken(buy, { enabled: !!buy }).data?.token;
  return takerAddress ? (
    <ConnectedSwap takerAddress={takerAddress} intendedBuy={intendedBuy} />
  ) : (
    <WithHeader>
      <ConnectWallet />
    </WithHeader>
  );
};

/**
 * Swap isn't mounted in a restricted region, so none of its wallet or token reads start there.
 */
const WalletSwapBody = ({ route }: ScreenProps<'WalletSwap'>) =>
  useWalletGeoRestricted() ? (
    <WithHeader>
      <WalletNotAvaiableInRegion />
    </WithHeader>
  ) : (
    <Swap buy={route.params?.swapIntent?.buy} />
  );

export const WalletSwapScreen = buildScreen(
  { name: 'WalletSwap', FallbackFrame: WithHeader, ...modalInsets },
  WalletSwapBody,
);
