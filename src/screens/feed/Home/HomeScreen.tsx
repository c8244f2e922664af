/*
 * Builds the feed screen: a banner, the pagers, the compose button and the handling of what the
 * route asks for. The hooks in `HomeScreenContent` run above the shell and selected-feed
 * providers, so they can't read those contexts; the pagers and the compose button sit inside them.
 * The banner is created here but handed to `Pagers`, which lets it scroll with a feed. An error in
 * the pagers is caught by the inner boundary, so the compose button remains.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useRefetchFeedSummaries } from '@/api/feed/feedSummaries';
import { aboveComposeButton } from '@/components/feed/ComposeButton';
import { NewVersionAvailableFeedIndicator } from '@/components/feed/NewVersionAvailableFeedIndicator';
import { HomeScreenSelectedFeedContextProvider } from '@/components/feed/shell/HomeScreenSelectedFeed';
import { ShellContextProvider, ShellLayoutContextProvider } from '@/components/feed/shell/Shell';
import { UserBoostActiveBanner } from '@/components/feed/UserBoostActiveBanner';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { useTheme } from '@/components/theme/ThemeProvider';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import type { RouteParameters } from '@/routing/routes';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useMintWithZintsSelectedAsset } from '@/state/MintWithZintsSelectedAsset';
import { useUserAppContext } from '@/state/UserAppContext';
import { mintWithZintsPromptKey } from '@/storage/promptKeys';
import { NewUserFollowsBanner } from './banners/NewUserFollowsBanner';
import { NewUserRefreshingFeed } from './banners/NewUserRefreshingFeed';
import { CloudflareTurnstile } from './CloudflareTurnstile';
import { HomeComposeButton } from './HomeComposeButton';
import { Pagers } from './Pagers';
import { usePasskeyNudge } from './usePasskeyNudge';
import { useRefreshNewUserFeed } from './useRefreshNewUserFeed';

/** The single banner shown above every page; the chosen banner may still render nothing. */
const useBanner = () => {
  const { newUserStatus, userBoost } = useUserAppContext();
  const { isRefreshingFeed, refreshFeed } = useRefreshNewUserFeed();
  // The order of these checks is the priority. The follows banner wins even during a refresh, so
  // the refreshing message can show only once `showFollowsBanner` is no longer set, and a boost is
  // announced only when neither applies.
  if (newUserStatus?.showFollowsBanner) return <NewUserFollowsBanner onRefreshFeed={refreshFeed} />;
  if (isRefreshingFeed) return <NewUserRefreshingFeed />;
  if (userBoost) return <UserBoostActiveBanner type="home" />;
  return <NewVersionAvailableFeedIndicator />;
};

const summariesStaleTime = 300_000;

/** Refreshes the feeds' unread state, which may be stale when the drawer is opened from another screen. */
const useRefreshDrawerFeeds = () => {
  const navigation = useNavigation();
  const refetchFeedSummaries = useRefetchFeedSummaries();
  const lastRefetchAt = useRef(0);
  useEffect(() => {
    // Mounting counts as a fetch, so leaving the screen within the first five minutes requests
    // nothing. The returned function removes the listener when the effect is cleaned up.
    lastRefetchAt.current = Date.now();
    return navigation.addListener('blur', () => {
      // With the last stamp at 0 s, a blur at 200 s is skipped and one at 301 s refetches; the
      // next refetch is then possible after 601 s.
      if (Date.now() <= lastRefetchAt.current + summariesStaleTime) return;
      // Stamped before the request, so further blurs while it is running, or after it has failed,
      // don't start another one within the window.
      lastRefetchAt.current = Date.now();
      void refetchFeedSummaries();
    });
  }, [navigation, refetchFeedSummaries]);
};

/** Lets the home screen show before the composer covers it. */
const composerDelay = 1000;

const useFollowIntents = ({ quibComposerIntent, prompt }: RouteParameters['Feed']) => {
  const { showGlobalPrompt } = useGlobalPrompts();
  const { setURLToFetchAsset } = useMintWithZintsSelectedAsset();
  const navigate = useNavigate();

  // An effect event reads the latest `navigate` without being a dependency. As a dependency, a
  // changed `navigate` would rerun the effect below and restart its timer.
  const compose = useEffectEvent((intent: NonNullable<typeof quibComposerIntent>) =>
    navigate('CreateQuib', createQuibParamsWithIntent(intent)),
  );
  useEffect(() => {
    if (!quibComposerIntent) return;
    const timer = setTimeout(() => compose(quibComposerIntent), composerDelay);
    // Leaving the screen for good or receiving another intent within the second cancels the
    // pending composer, so it can't open over something unrelated.
    return () => clearTimeout(timer);
  }, [quibComposerIntent]);

  const offerMint = useEffectEvent(({ url }: { url: string }) => {
    // The prompt is opened by its key alone, so the URL has to travel through the shared asset
    // state.
    setURLToFetchAsset({ url });
    showGlobalPrompt({ key: mintWithZintsPromptKey });
  });
  useEffect(() => {
    // Prompts of another type are ignored. The effect compares `prompt` by identity: a new object
    // offers the mint again, even with the same URL.
    if (prompt?.type === 'mint-with-zints') offerMint(prompt.params);
  }, [prompt]);
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  statusBar: { zIndex: 2 },
});

const HomeScreenContent = (intents: RouteParameters['Feed']) => {
  const { colors } = useTheme();
  // The inset is both the height and the negative top margin of the colored strip. With 47, the
  // strip is 47 high and starts 47 above the container, so it takes no room from the pages.
  const { top } = useSafeAreaInsets();
  const banner = useBanner();
  useRefreshDrawerFeeds();
  usePasskeyNudge();
  useFollowIntents(intents);
  return (
    <HomeScreenSelectedFeedContextProvider>
      <ShellLayoutContextProvider>
        <ShellContextProvider>
          <View style={styles.fill}>
            <View
              style={[styles.statusBar, { height: top, marginTop: -top, backgroundColor: colors.bgTabBar }]}
            />
            <RetryableErrorBoundary containerStyle={aboveComposeButton}>
              <Pagers scrollableBanner={banner} />
            </RetryableErrorBoundary>
          </View>
          <HomeComposeButton />
        </ShellContextProvider>
      </ShellLayoutContextProvider>
      <CloudflareTurnstile />
    </HomeScreenSelectedFeedContextProvider>
  );
};

/**
 * Spreading `undefined` adds no props, so a route without params simply carries no intents.
 */
const HomeRoute = ({ route }: ScreenProps<'Feed'>) => <HomeScreenContent {...route.params} />;

export const HomeScreen = buildScreen({ name: 'Feed', insetTop: true }, HomeRoute);
