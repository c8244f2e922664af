/*
 * Shows an action's form page and serves what it posts. `onMessage` reads each message and hands
 * the recognized ones to the form server, which calls back into `host` to reply, to open the
 * composer with a draft or to ask the wallet. The last two wait first, so they look at
 * `page.current` afterwards and stop if the page has gone.
 */
import { useState } from 'react';
import { Platform } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePostMiniAppTransaction } from '@/api/composer/composerActions';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import { renderPageFailure } from '@/components/miniApps/PageFailure';
import { useFrameTransaction } from '@/components/miniApps/transactions/FrameTransactionProvider';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { usePageHandle } from '@/miniapps/bridge/usePageHandle';
import {
  createFormServer,
  type FormHost,
  prefillText,
  readFormMessage,
} from '@/miniapps/composerActions/formBridge';
import { createPacing } from '@/miniapps/host/pacing';
import { useMarkWebViewCacheDirty } from '@/miniapps/WebViewCacheWiper';
import { PageView } from '@/platform/PageView';
import type { PageMessage } from '@/platform/pageViewProps';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { hostnameOf, originOf } from '@/utilities/hostOf';
import { sleep } from '@/utilities/scheduling';

/** In a browser, a page that is removed at once never receives the reply sent just before. */
const replyDelay = 50;

type ComposerActionWebViewProps = {
  formUrl: string;
  title: string;
  originalQuib: ComposerActionDraft;
  onLoaded: () => void;
  /** Closes the action; the composer opens next. */
  onCreateQuib: () => void;
};

/** An action's form page. It needs a `FrameTransactionProvider`. */
export const ComposerActionWebView = ({
  formUrl,
  title,
  originalQuib: { parent },
  onLoaded,
  onCreateQuib,
}: ComposerActionWebViewProps) => {
  useMarkWebViewCacheDirty();
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const toast = useToast();
  const viewer = useCurrentUser();
  const { navigate } = useUnmediatedNavigation();
  const { launchTransaction } = useFrameTransaction();
  const postMiniAppTransaction = usePostMiniAppTransaction();
  const { page, onRestart, followPage } = usePageHandle();
  // Passed as initializers, so the form server and the pacing are made once per mount and a pause
  // outlasts re-renders.
  const [serveMessage] = useState(createFormServer);
  const [pacing] = useState(createPacing);
  const [hasLoaded, setHasLoaded] = useState(false);

  // Rebuilt at each render and passed along with each message, so the long-lived server works with
  // current props.
  const host: FormHost = {
    reply: windowMessage => page.current?.send({ origin: originOf(formUrl), windowMessage }),
    prefill: async draft => {
      trackEvent(SharedAmpEvent.AddComposerActionEmbed, { domain: hostnameOf(formUrl) });
      await sleep(replyDelay);
      // If the action was closed during the delay, the composer must not open.
      if (!page.current) return;
      onCreateQuib();
      // The parent comes either as an object with a hash or as the hash itself.
      const parentQuibHash = typeof parent === 'object' ? parent.hash : parent;
      navigate(
        'CreateQuib',
        createQuibParamsWithIntent({ text: prefillText(draft), embeds: draft.embeds, parentQuibHash }),
      );
    },
    requestWallet: async (action, { onTransaction, onCancel }) => {
      // A form that asks again after each refusal would otherwise leave no moment in which to close it.
      await pacing.awaitPauseEnd();
      if (!page.current) return;
      // Taken before the launch, to tie the check to the page that asks: after a restart it gives
      // false, although a page is there again.
      const isPageThere = followPage();
      // The order text comes out the same when the same user gets the same action from the same
      // origin again.
      void launchTransaction({
        order: JSON.stringify([viewer?.zun, originOf(formUrl), action]),
        // The returned value tells the launcher whether the page that asked was still there to
        // hear of its payment.
        onTransaction: async result => {
          onTransaction(result);
          return isPageThere();
        },
        onCancel: () => {
          // The pause starts before the form hears of the refusal, so a request sent in response
          // already has to wait.
          pacing.startPause();
          onCancel();
        },
        appUrl: formUrl,
        isFromPage: true,
        resolve: address =>
          postMiniAppTransaction({ transactionRequest: { action }, address, appUrl: formUrl }),
      });
    },
  };

  // `readFormMessage` may return nothing, and such a message is dropped without a toast.
  const serve = (posted: PageMessage) => {
    const message = readFormMessage(posted, { formUrl, isWebView: Platform.OS !== 'web' });
    if (message) serveMessage(message, host);
  };
  const onMessage = (posted: PageMessage) => {
    try {
      serve(posted);
    } catch {
      // A page can fail many times a second.
      toast.hideAll();
      toast.show('Something went wrong', { type: 'danger', duration: 5000, placement: 'bottom' });
    }
  };
  // Starts this page's fade-in and tells the parent, whose progress bar then fills and fades.
  const onLoadEnd = () => {
    setHasLoaded(true);
    onLoaded();
  };

  return (
    <Animated.View
      style={[
        atoms.flex1,
        { opacity: hasLoaded ? 1 : 0, transitionProperty: 'opacity', transitionDuration: 600 },
      ]}
    >
      <PageView
        ref={page}
        url={formUrl}
        title={title}
        backgroundColor={colors.bgMuted}
        forwardsWindowMessages
        onMessage={onMessage}
        onLoadEnd={onLoadEnd}
        onRestart={onRestart}
        renderFailure={renderPageFailure}
      />
    </Animated.View>
  );
};
