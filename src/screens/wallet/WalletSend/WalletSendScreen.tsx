/*
 * Takes a token payment from choosing a recipient to watching the sent transaction, all within one
 * screen. The current step isn't stored anywhere: it follows from which of target, position and
 * quantity are set, plus the progress reported by the send hook. Clearing one of these values is
 * how the user gets back to an earlier step. The body around this flow supplies its toast host, or
 * shows a notice in its place where the wallet is restricted by region.
 */
import { type PropsWithChildren, useState } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { WalletPosition } from '@/api/records/Wallet';
import { usePrefetchWalletChainNativeAsset } from '@/api/wallet/chainNativeAsset';
import { buildScreen } from '@/components/screen/buildScreen';
import { ToastHost } from '@/components/toasts/ToastHost';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useToast } from '@/components/toasts/useToast';
import { ConnectWallet } from '@/components/wallet/ConnectWallet';
import { WalletNotAvaiableInRegion } from '@/components/wallet/WalletNotAvaiableInRegion';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { apiChainToEvmChain } from '@/wallet/chains';
import { useRootEmbeddedWallet } from '@/wallet/embedded/RootEmbeddedWallet';
import { useTokenFacts } from '@/wallet/rpc/tokenDecimals';
import { type SendTarget, whyNotSendable } from '@/wallet/transactions/buildSend';
import { sentNotice, useSendTransaction } from '@/wallet/transactions/useSendTransaction';
import { modalInsets } from '../modalInsets';
import { BuildHeader } from './BuildHeader';
import { WalletSendConfirm } from './WalletSendConfirm';
import { WalletSendEnterAmount } from './WalletSendEnterAmount';
import { WalletSendMonitor } from './WalletSendMonitor';
import { WalletSendSelectTarget } from './WalletSendSelectTarget';
import { WalletSendSelectToken } from './WalletSendSelectToken';

/**
 * Header for the states that don't draw the one with the search field: no wallet connected, the
 * region notice, and the fallback frame of the screen.
 */
const WithHeader = ({ children }: PropsWithChildren) => (
  <>
    <WalletScreenHeader title="Send" />
    {children}
  </>
);

const WalletSend = () => {
  const { address } = useRootEmbeddedWallet();
  const toast = useToast();
  const { batch } = useNavigationMethods();
  const prefetchNativeAsset = usePrefetchWalletChainNativeAsset();
  const rootToast = useRootToast();
  // Only these two states raise a toast here. The reason defaults to an empty text so that the
  // message can't end in "undefined".
  const { progress, send } = useSendTransaction(({ txState, reason = '' }) => {
    if (txState === 'succeeded') rootToast.show(...sentNotice('payment'));
    if (txState === 'error-sending')
      rootToast.show(`Unable to send transaction. ${reason}`, { type: 'danger', duration: 10_000 });
  });
  const [query, setQuery] = useState('');
  const [target, setTarget] = useState<SendTarget>();
  const [chosenPosition, setPosition] = useState<WalletPosition>();
  const facts = useTokenFacts(chosenPosition);
  // The facts are spread last, so they win over the same fields of the chosen position. Until they
  // arrive, spreading undefined adds nothing, and `hasDecimals` tells the confirm step which of
  // the two cases it has.
  const position = chosenPosition && { ...chosenPosition, ...facts };
  // Set while the payment is reviewed or sent.
  const [quantity, setQuantity] = useState<bigint>();

  const selectTarget = (chosen: SendTarget) => {
    setTarget(chosen);
    // Otherwise the old search text would be back as soon as the target is cleared.
    setQuery('');
  };
  const selectToken = (chosen: WalletPosition) => {
    // Checked before anything is stored, so a refused holding leaves the token list open. It also
    // keeps a chain such as Solana, which is refused, from being looked up as an EVM chain below.
    const objection = whyNotSendable(chosen);
    if (objection) return void toast.show(objection, { type: 'danger' });
    setPosition(chosen);
    void prefetchNativeAsset({ chainId: apiChainToEvmChain(chosen.chain).id });
  };

  // Debounced like a navigation: "Review", "Send" and "Close" appear under the same finger.
  const review = (chosen: bigint) => batch(() => setQuantity(chosen));
  const confirm = (...what: Parameters<typeof send>) => batch(() => send(...what));

  // The quantity is compared with undefined because 0n is falsy and would count as not set.
  const payment = target && position && quantity !== undefined && { target, position, quantity };
  // Comes before the address check, so a payment under way stays in view even if the address goes
  // away meanwhile.
  if (payment && progress) return <WalletSendMonitor {...payment} {...progress} />;
  if (!address) {
    return (
      <WithHeader>
        <ConnectWallet />
      </WithHeader>
    );
  }
  // Going back clears only the quantity. Target and position survive, so the amount step opens
  // again.
  if (payment)
    return (
      <WalletSendConfirm
        {...payment}
        hasDecimals={!!facts}
        account={address}
        send={confirm}
        back={() => setQuantity(undefined)}
      />
    );
  // One of three steps shows below the header: no target, a target without a position, or both.
  // Clearing the target keeps the position, so choosing another recipient leads straight back to
  // the amount.
  return (
    <>
      <BuildHeader
        query={query}
        setQuery={setQuery}
        target={target}
        clearTarget={() => setTarget(undefined)}
      />
      {!target && <WalletSendSelectTarget query={query} selectTarget={selectTarget} />}
      {target && !position && <WalletSendSelectToken address={address} selectToken={selectToken} />}
      {target && position && (
        <WalletSendEnterAmount
          // What was typed means another amount now.
          key={position.decimals}
          position={position}
          selectQuantity={review}
          clear={() => setPosition(undefined)}
        />
      )}
    </>
  );
};

const WalletSendScreenBody = () => {
  const { trackEvent } = useAnalytics();
  // Runs ahead of the region check, so views of the restricted notice are tracked too.
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewWalletSend, {}));
  return useWalletGeoRestricted() ? (
    <WithHeader>
      <WalletNotAvaiableInRegion />
    </WithHeader>
  ) : (
    <ToastHost>
      <WalletSend />
    </ToastHost>
  );
};

export const WalletSendScreen = buildScreen(
  { name: 'WalletSend', FallbackFrame: WithHeader, ...modalInsets },
  WalletSendScreenBody,
);
