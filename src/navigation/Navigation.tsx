/*
 * Builds the app's navigation tree and decides whether to show it or a full-screen error. The
 * screens are nested inside the shared providers with the navigation container outermost, so that
 * link handlers, prompts and overlays all sit within it. A change of screen goes through the
 * container, which reports the view and, for a signed-out user, stores the names of the routes. An
 * onboarding error blocks the tree only for someone who has a wallet address but isn't signed in.
 */
import { DefaultTheme, NavigationContainer, type NavigationState } from '@react-navigation/native';
import { type PropsWithChildren, useEffect } from 'react';
import { Platform } from 'react-native';
import { useAuthToken } from '@/account/AuthToken';
import { useOnboardingStateError } from '@/account/OnboardingStateError';
import { useRefreshOnboardingState } from '@/account/onboardingState';
import { useIsSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { ChannelHeaderImageUploadPreview } from '@/components/channels/ChannelHeaderImageUploadPreview';
import { ManageDirectQuibConversationProvider } from '@/components/directQuibs/manage/ManageDirectQuibConversationProvider';
import { DirectQuibMediaPreviews } from '@/components/directQuibs/media/DirectQuibMediaPreviews';
import { BlurOverlay } from '@/components/directQuibs/reactions/BlurOverlay';
import { LaunchFrameProvider } from '@/components/miniApps/olderFrames/LaunchFrameProvider';
import { BelowPrompts } from '@/components/prompts/BelowPrompts';
import { Prompts } from '@/components/prompts/Prompts';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { useTheme } from '@/components/theme/ThemeProvider';
import { RootToastHost } from '@/components/toasts/RootToastHost';
import { MuteUserProvider } from '@/components/users/moderation/MuteUserProvider';
import { ExpandedVideoPlayer } from '@/components/video/ExpandedVideoPlayer';
import { PayUserProvider } from '@/components/wallet/pay/PayUserProvider';
import { monitoring } from '@/platform/monitoring';
import { noteScreenChange, SecondTapGuard } from '@/platform/SecondTapGuard';
import { listenForBackPress } from '@/platform/useBackPress';
import { navigationContainer } from '@/routing/navigationActions';
import { namesOfRoutes } from '@/routing/navigationState';
import { useNavigationHistory } from '@/state/NavigationHistory';
import { RemoteSiwvRequestProvider } from '@/state/RemoteSiwvRequestProvider';
import { deleteItem, setItem } from '@/storage/items';
import { nest } from '@/utilities/nest';
import { initialLink } from './linking/initialLink';
import { useHandleDeepLink } from './linking/useHandleDeepLink';
import { useHandlePushTap } from './linking/useHandlePushTap';
import { RootStack } from './stacks/RootStack';
import { usePreloadCode } from './usePreloadCode';

const storedStateKey = 'NAVIGATION_STATE_V1';

// Called once as the module loads, so it doesn't depend on a component being mounted.
listenForBackPress();

/** A link that waits for sign-in stays in the address bar, or a reload would lose it. */
const getBrowserPath = () => {
  // Once the link is spent, the address becomes the root, so a reload doesn't start from the old
  // link.
  if (initialLink.isSpent) return '/';
  // The query is kept with the path: '//a/b' with '?c=1' gives '/a/b?c=1'.
  const { pathname, search } = window.location;
  // A leading double slash would be read as another host.
  return pathname.replace(/^\/+/, '/') + search;
};

/** Syncs screens with the browser's back and forward buttons; deep links are handled elsewhere. */
const browserHistory = {
  enabled: Platform.OS === 'web',
  prefixes: [],
  // Without a state from here, the container doesn't build its first screens from the address.
  getStateFromPath: () => undefined,
  getPathFromState: getBrowserPath,
};

/**
 * There is no current route until a navigator has rendered, and then nothing is reported. The key
 * tells apart two visits to screens of the same name.
 */
const reportView = () => {
  const route = navigationContainer.getCurrentRoute();
  if (route) monitoring.startView(route.key, route.name);
};

/**
 * A component of its own, because its hooks must run below the container and the providers. Called
 * from Navigation, they would run above them.
 */
const LinkAndPushHandlers = () => {
  useHandleDeepLink();
  useHandlePushTap();
  return null;
};

const CodePreloader = () => {
  usePreloadCode();
  return null;
};

const Container = ({ children }: PropsWithChildren) => {
  const { dark, navigation: colors } = useTheme();
  const isSignedIn = useIsSignedIn();

  useEffect(() => {
    // Runs on mount as well as on sign-in, so route names left from a signed-out session are also
    // removed when the app starts with the user signed in.
    if (isSignedIn) void deleteItem({ key: storedStateKey });
  }, [isSignedIn]);

  // The container doesn't call this for its first state, which is why onReady reports the first
  // view separately.
  const onStateChange = (state: NavigationState | undefined) => {
    noteScreenChange();
    reportView();
    // Writing stops after sign-in, or the names that the effect above deletes would be stored
    // again at the next screen change. The write isn't awaited, so it doesn't hold up navigation.
    if (state && !isSignedIn) void setItem({ key: storedStateKey, value: namesOfRoutes(state) });
  };

  return (
    <NavigationContainer
      ref={navigationContainer}
      linking={browserHistory}
      theme={{ ...DefaultTheme, dark, colors }}
      documentTitle={{ formatter: options => (options?.title ? `${options.title} · Brimlark` : 'Brimlark') }}
      onReady={reportView}
      onStateChange={onStateChange}
    >
      {children}
    </NavigationContainer>
  );
};

/** Rendered on top of every screen. */
const Overlays = () => (
  <>
    <Prompts />
    <ChannelHeaderImageUploadPreview />
    {useIsSignedIn() && <DirectQuibMediaPreviews />}
    {useIsSignedIn() && <ExpandedVideoPlayer />}
    <BlurOverlay />
  </>
);

/** Providers shared by all screens, outermost first. */
const providers = [
  Container,
  RootToastHost,
  SecondTapGuard,
  BottomSheetHost,
  RemoteSiwvRequestProvider,
  MuteUserProvider,
  ManageDirectQuibConversationProvider,
  LaunchFrameProvider,
  PayUserProvider,
];

/**
 * Created once, outside any component. Navigation therefore returns the same element at each
 * render, and React can skip the whole tree when only Navigation's own hooks have changed.
 * Creating it inside Navigation would lose that.
 */
const screens = nest(
  providers,
  <>
    <LinkAndPushHandlers />
    <CodePreloader />
    <BelowPrompts>
      <RootStack />
    </BelowPrompts>
    <Overlays />
  </>,
);

/** The error to show instead of the app when the onboarding state could not be loaded. */
const useBlockingError = () => {
  const isSignedIn = useIsSignedIn();
  const { address } = useWallet();
  const { error } = useOnboardingStateError();
  // An error that is still stored has no effect after sign-in or without a wallet address.
  return !isSignedIn && address ? error : undefined;
};

export const Navigation = () => {
  const blockingError = useBlockingError();
  const { authToken, renewAuthToken } = useAuthToken();
  const refreshOnboardingState = useRefreshOnboardingState();
  const { trackNavigationEvent } = useNavigationHistory();

  if (blockingError) {
    return (
      <FullScreenRetryableError
        error={blockingError}
        resetErrorBoundary={() => {
          trackNavigationEvent({ type: 'startAgain' });
          // With a token, only the onboarding state is loaded again. Without one, the token is
          // what has to be renewed.
          return authToken ? refreshOnboardingState() : renewAuthToken();
        }}
      />
    );
  }
  // While the error is shown this tree isn't mounted, so component state inside it starts afresh
  // after a retry.
  return screens;
};
