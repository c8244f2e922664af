/*
 * Carries out a press on a frame's button. A mint scaffold opens the mint prompt and a transaction
 * scaffold launches a request, while other presses go by the button's type to a link, a redirect
 * or a post to the frame's server. Requests to that server go through the functions of `useFrame`.
 * A transaction is handed to the transaction provider together with two callbacks: `resolve`
 * fetches its details for an account, and `onTransaction` reports the result.
 */
import { Keyboard } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { getFirstApiErrorBody, isUnhandledFetchError } from '@/api/client/apiErrors';
import type { FrameButton, FrameScaffold } from '@/api/records/QuibEmbeds';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { type ButtonPlan, frameAspectRatio, isOwnUrl } from '@/miniapps/olderFrames/frameLayout';
import { isWebAddress, isWebOrAppAddress } from '@/platform/openableAddress';
import { currentScreen } from '@/routing/navigationActions';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useMintWithZintsSelectedAsset } from '@/state/MintWithZintsSelectedAsset';
import { useUserAppContext } from '@/state/UserAppContext';
import { mintWithZintsPromptKey } from '@/storage/promptKeys';
import { isWithin } from '@/wallet/transactions/inDoubt';
import { useFrameTransaction } from '../transactions/FrameTransactionProvider';
import { useFrameImageUrl } from './FrameImage';
import { useFrame } from './FrameProvider';

/** The card already shows the failure; only a crash of the backend is worth a report. */
const reportCrash = (error: unknown) => {
  if (isUnhandledFetchError(error) && error.status === 500) trackError(error);
};

/** In milliseconds. A payment that a frame's server doesn't find by then may have been lost, and only a new one would help. */
const longestWait = 180_000;

/** `closeFrame` closes the sheet around the card, which would cover a screen or prompt that a button opens. */
export const useFrameButtonPress = (closeFrame?: () => void) => {
  const { frame, frameUrl, frameDomain, quibZun, quibHash, inputText, debug, ...card } = useFrame();
  const { postAction, postRedirect, postTransaction } = card;
  const { launchTransaction } = useFrameTransaction();
  const { trackEvent } = useTrackEvent();
  const trackQuibClick = useTrackQuibClick();
  const { higherClientEventSamplingRateEnabled } = useUserAppContext();
  const { setSelectedAsset } = useMintWithZintsSelectedAsset();
  const { showGlobalPrompt } = useGlobalPrompts();
  const followUrl = usePossiblyNavigateOrOpenUrl();
  const imageUrl = useFrameImageUrl(frame);
  const viewer = useCurrentUser();
  const { address: payer, getAddress } = useWallet();

  // Does nothing for a missing address or one that is neither a web nor an app address. The
  // surrounding sheet closes first for an own address or an app address, but stays open for other
  // web addresses.
  const follow = (url: string | undefined) => {
    if (!url || !isWebOrAppAddress(url)) return;
    if (isOwnUrl(url) || !isWebAddress(url)) closeFrame?.();
    followUrl({ url });
  };

  /** A server that answers late must not take people away from where they have gone meanwhile. */
  const redirect = async ({ target, index: buttonIndex }: FrameButton) => {
    // Has to be read before the request: after it, both sides of the comparison would be the same
    // screen.
    const screen = currentScreen();
    const { redirectUrl } = await postRedirect({ postUrl: target, buttonIndex });
    if (currentScreen() === screen) follow(redirectUrl);
  };

  // The prompt is opened by its key alone and gets the asset through shared state, so the asset is
  // set first.
  const mint = ({ content }: Extract<FrameScaffold, { type: 'mint' }>) => {
    setSelectedAsset({
      asset: {
        chain: content.assetChain,
        contractAddress: content.assetContractAddress,
        imageUrl: content.assetImageUrl,
        imageFallbackUrl: imageUrl,
        imageAspectRatio: frameAspectRatio(frame),
        name: content.assetName,
        tokenId: content.assetTokenId,
        externalLink: frameUrl,
        domain: frameDomain,
      },
    });
    closeFrame?.();
    showGlobalPrompt({ key: mintWithZintsPromptKey });
  };

  const transact = ({ postUrl, index: buttonIndex }: FrameButton, target: string) => {
    trackEvent(SharedAmpEvent.StartFrameTx);
    const orderWithoutText = [viewer?.zun, quibZun, quibHash, frameUrl, target, buttonIndex, frame.state];
    return launchTransaction({
      order: JSON.stringify([...orderWithoutText, inputText]),
      orderWithoutText: JSON.stringify(orderWithoutText),
      appUrl: frameUrl,
      // Takes the account as an argument because the sheet calls it again when the user switches
      // to another one.
      resolve: address => postTransaction({ postUrl: target, buttonIndex, address }),
      // Answers true when the server has taken the report, 'refused' when it has turned the
      // payment down and waiting won't help, and false when the matter is still open, such as
      // after a lost connection.
      onTransaction: async ({ transactionHash, correlationId, address, paidAt }) => {
        // It would be reported in the name of the account that has signed in meanwhile.
        if (getAddress() !== payer) return false;
        return postAction({
          postUrl,
          buttonIndex,
          transactionId: transactionHash,
          transactionCorrelationId: correlationId,
          address,
        }).then(
          () => true,
          error => {
            reportCrash(error);
            const isRefused = getFirstApiErrorBody(error)?.reason === 'frame_application_error';
            // A server can't see a payment at once, and may ask people to try again.
            const isTooEarly = !!paidAt && isWithin(paidAt, longestWait);
            // With a refusal, a payment made 120 seconds ago gives false and one made 200 seconds
            // ago gives 'refused'. A signature comes without `paidAt`, so its refusal counts at
            // once.
            return isRefused && !isTooEarly && 'refused';
          },
        );
      },
    });
  };

  // Handles buttons without a mint or transaction scaffold. A 'mint' or 'tx' button that ends up
  // here opens the frame's own page instead. A button without a type counts as a post, which goes
  // to `postUrl` or, if there is none, to `target`.
  const act = async (button: FrameButton) => {
    const { type, target, postUrl, index: buttonIndex } = button;
    trackQuibClick({ type: QuibClickType.FrameButton });
    if (type === 'link') follow(target);
    else if (type === 'mint' || type === 'tx') follow(frameUrl);
    else if (type === 'post_redirect') await redirect(button);
    else if (!type || type === 'post') await postAction({ postUrl: postUrl ?? target, buttonIndex });
  };

  const press = async ({ button, scaffold }: ButtonPlan) => {
    Keyboard.dismiss();
    if (!debug && higherClientEventSamplingRateEnabled)
      trackEvent(SharedAmpEvent.ClickFrameButton, {
        actionType: button.type ?? 'unknown',
        frameDomain,
        quibHash: quibHash || 'unknown',
      });
    // The scaffold decides before the button's type does, since it holds the details that a mint
    // or transaction needs.
    if (scaffold?.type === 'mint') mint(scaffold);
    else if (scaffold?.type === 'tx') await transact(button, scaffold.content.target);
    else await act(button);
  };

  // Failures of a press end up in `reportCrash`. `onTransaction` has to call it by itself, because
  // it turns its errors into answers.
  return useAsyncAction(press, { onError: reportCrash });
};
