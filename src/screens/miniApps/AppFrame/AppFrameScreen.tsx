/*
 * Turns the route's parameters into a running mini app. A launch of type manifest names only a
 * domain, so its frame is read first; other launches already carry their configuration and run at
 * once. Both ways end in RunningMiniApp, which wraps the content in the providers that its sheets
 * and wallet use. The close button is there while loading as well as while running.
 */
import { type PropsWithChildren, useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFrameDetails } from '@/api/miniApps/frameDetails';
import { FavoriteFrameProvider } from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { configOfFrame } from '@/components/miniApps/useLaunchFrame';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ToastHost } from '@/components/toasts/ToastHost';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ConnectedWalletProvider } from '@/components/wallet/ConnectedWalletProvider';
import { hostnameOf } from '@/utilities/hostOf';
import { AppFrameContent } from './AppFrameContent';
import { CloseButton, useHeaderBottom } from './FrameHeader';
import type { Launch } from './launch';
import { FollowChannelProvider } from './sheets/FollowChannelProvider';
import { ViewProfileActionProvider } from './sheets/ViewProfileActionProvider';
import { useCloseScreen } from './useCloseScreen';

/**
 * The button stays outside the children's container, so it remains usable whatever the children
 * show.
 */
const Closable = ({ children }: PropsWithChildren) => (
  <View style={styles.fills}>
    <CloseButton />
    <View style={styles.fills}>{children}</View>
  </View>
);

/** The screen is a modal, so it needs hosts of its own for toasts and sheets. */
const RunningMiniApp = ({ launch, walletIconUrl }: { launch: Launch; walletIconUrl?: string }) => (
  <ToastHost offsetBottom={0}>
    <Closable>
      <BottomSheetHost isInModalScreen topInset={useHeaderBottom()}>
        <ConnectedWalletProvider context={{ domain: hostnameOf(launch.url), iconUrl: walletIconUrl }}>
          <FollowChannelProvider>
            <ViewProfileActionProvider>
              <FavoriteFrameProvider>
                <AppFrameContent {...launch} />
              </FavoriteFrameProvider>
            </ViewProfileActionProvider>
          </FollowChannelProvider>
        </ConnectedWalletProvider>
      </BottomSheetHost>
    </Closable>
  </ToastHost>
);

/**
 * Ends in one of four ways: a frame runs, a settled error is thrown, a settled empty answer closes
 * the screen, and anything else shows the loading indicator.
 */
const LaunchManifest = ({ domain, ...launch }: Pick<Launch, 'context' | 'debug'> & { domain: string }) => {
  const { data: frame, isFetching, error } = useFrameDetails({ domain });
  const toast = useRootToast();
  const close = useCloseScreen();

  // A cached "none" counts only once a fresh read has confirmed it.
  const isUnknown = !frame && !isFetching && !error;
  // An effect event reads the current toast, domain and close function without making them
  // dependencies, so a change in one of them cannot repeat the message.
  const giveUp = useEffectEvent(() => {
    // Goes to the root toast because the screen is closed right after, and this branch has no
    // ToastHost of its own.
    toast.show(`No frame found for ${domain}`, { type: 'danger' });
    close();
  });
  // Closing and showing a toast are side effects, so they wait for an effect instead of running
  // during render.
  useEffect(() => {
    if (isUnknown) giveUp();
  }, [isUnknown]);

  // Checked before the error, so a frame already at hand keeps running if a later read fails. The
  // key is its home address: a read that brings a different one remounts the app, while other
  // changes only pass new props.
  if (frame)
    return (
      <RunningMiniApp
        key={frame.homeUrl}
        launch={{ ...launch, ...configOfFrame(frame), author: frame.author }}
      />
    );
  // Thrown during render so that an error boundary catches it. While a new attempt is being
  // fetched, the old error is held back and the loading indicator shows.
  if (error && !isFetching) throw error;
  return (
    <Closable>
      <FullScreenLoadingIndicator debugName="LaunchManifest" />
    </Closable>
  );
};

const AppFrame = ({ route }: ScreenProps<'AppFrame'>) => {
  const { launchConfig, context, debug } = route.params;
  // A link can hand the open screen another launch, which must inherit nothing from the previous one.
  const key = JSON.stringify(route.params);
  // The serialised parameters serve as the key, so a different launch remounts everything below.
  // Equal parameters give the same string and leave the running app alone.
  if (launchConfig.type === 'manifest')
    return <LaunchManifest key={key} domain={launchConfig.domain} context={context} debug={debug} />;
  // The wallet icon is passed only here; launches by manifest leave it undefined.
  return (
    <RunningMiniApp
      key={key}
      launch={{ ...launchConfig, context, debug }}
      walletIconUrl={launchConfig.splashImageUrl}
    />
  );
};

/** Runs one mini app. */
export const AppFrameScreen = buildScreen({ name: 'AppFrame', FallbackFrame: Closable }, AppFrame);

const styles = StyleSheet.create({ fills: { flex: 1 } });
