/*
 * Collects what a launched page may ask of the app, such as wallet requests, links, favourites and
 * profile sheets, and exposes it to the page's web view through an endpoint. Hooks supply the
 * user, wallet, insets and actions; these are folded into one host object and one wallet provider,
 * both rebuilt on each render. The session and the pacing are created once and outlast renders.
 * The origin that is served, the domain in the analytics and the frame lookup all derive from the
 * launch url, not from the page's later location.
 */
import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { frameAnalyticsProperties } from '@/api/miniApps/frameAnalyticsProperties';
import { useGetLoadedFrameDetails } from '@/api/miniApps/frameDetails';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useFavoriteFrame } from '@/components/miniApps/favorites/FavoriteFrameProvider';
import type { Endpoint } from '@/miniapps/bridge/endpoint';
import { useExposeWebViewToEndpoint } from '@/miniapps/bridge/useBridge';
import { buildHost, createHostSession, type HostInputs } from '@/miniapps/host/buildHost';
import { miniAppContext } from '@/miniapps/host/miniAppContext';
import { useReadOnlyBaseProvider } from '@/miniapps/host/useReadOnlyBaseProvider';
import { buildWalletProvider, type WalletAccess } from '@/miniapps/host/walletRequests';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { hostnameOf, originOf } from '@/utilities/hostOf';
import { useConnectedWallet } from '@/wallet/ConnectedWallet';
import { isOutsideWalletType } from '@/wallet/configs';
import type { Launch } from './launch';
import { useFollowChannel } from './sheets/FollowChannelProvider';
import { useViewProfileAction } from './sheets/ViewProfileActionProvider';
import { usePacing } from './usePacing';

/**
 * Joins the connected wallet, the read-only chain access and the analytics of this launch into the
 * one object that both the host and the wallet provider are built from.
 */
const useWalletAccess = (
  { url, name, author }: Launch,
  { pacing, followPage }: Pick<WalletAccess, 'pacing' | 'followPage'>,
): WalletAccess => {
  const { provider, wallet } = useConnectedWallet();
  const { request: readChain } = useReadOnlyBaseProvider();
  const { trackEvent } = useTrackEvent();
  // Used twice: its `frameDomain` becomes the wallet's domain, and the whole set is attached to
  // each tracked wallet event.
  const properties = frameAnalyticsProperties({ frameUrl: url, frameName: name, author });
  return {
    provider,
    readChain,
    pacing,
    followPage,
    domain: properties.frameDomain,
    origin: originOf(url),
    account: [wallet.address, wallet.chainId],
    isWalletApp: isOutsideWalletType(wallet.type),
    // Of the details handed in, only the method is passed on to analytics; the frame's own
    // properties are added to it.
    track: (event, { method }) => trackEvent(event, { method, ...properties }),
  };
};

type HostOptions = Pick<HostInputs, 'emit' | 'screen'> &
  Pick<WalletAccess, 'followPage'> & {
    launch: Launch;
    /**
     * May be absent, in which case the context is built without frame details.
     */
    frame?: FrameDetails;
    endpoint: Endpoint;
  };

/** Serves the host object and the wallet to the launched origin. */
export const useHost = ({ launch, frame, endpoint, emit, screen, followPage }: HostOptions) => {
  const { url } = launch;
  // The initializer runs on the first render only. The host is rebuilt on later renders, so state
  // that must survive between them belongs in this session.
  const [session] = useState(createHostSession);
  const user = useCurrentUser_UNSAFE();
  const { address, signMessage } = useWallet();
  // The wallet and the host share this one object, so a pause started for one holds for the other
  // too.
  const pacing = usePacing();
  const wallet = useWalletAccess(launch, { pacing, followPage });
  const { bottom } = useSafeAreaInsets();
  const getLoadedFrameDetails = useGetLoadedFrameDetails();
  const { confirmAddFavoriteFrame } = useFavoriteFrame();
  const { followChannel } = useFollowChannel();
  const { viewProfile } = useViewProfileAction();
  const followLink = usePossiblyNavigateOrOpenUrl();
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useTrackEvent();

  // Building this anew on each render gives its callbacks the current user, wallet and navigation
  // functions.
  const sdk = buildHost({
    session,
    pacing,
    url,
    emit,
    screen,
    wallet,
    custody: { address, signMessage },
    context: miniAppContext({ user, location: launch.context, frame, bottomInset: bottom }),
    // Looks the details up by host name at the time of the call and does not use the `frame`
    // option.
    getFrame: () => getLoadedFrameDetails({ domain: hostnameOf(url) }),
    // Marks the request as coming from the page and passes `emit` along, whereas the featured
    // list's own Add button passes just the frame.
    confirmAdd: loaded => confirmAddFavoriteFrame({ frame: loaded, emit, isAskedByPage: true }),
    // The haptic isn't awaited, so the link opens without waiting for it.
    openUrl: target => {
      void triggerImpactAsync();
      followLink({ url: target, navMethod: 'navigate' });
    },
    followChannel: channel => {
      void triggerImpactAsync();
      return followChannel(channel);
    },
    // The event is tracked before the sheet is asked for, so it counts requests, whatever comes of
    // them.
    viewProfile: ({ zun }) => {
      trackEvent(SharedAmpEvent.FrameAction, { action: 'view profile', zun });
      void triggerImpactAsync();
      return viewProfile({ zun });
    },
  });

  // Host calls and wallet calls are both bound to the origin of the launched url.
  useExposeWebViewToEndpoint({
    endpoint,
    sdk,
    frameOrigin: originOf(url),
    ethProvider: buildWalletProvider(wallet),
  });
};
