/*
 * Chooses the providers that surround the app according to whether somebody is signed in, and
 * hands the children on through them. For a signed-in user the whole list is nested around the
 * children, starting with the app context and the prefetch of signed-in resources and ending with
 * PreloadGate. Because the gate is innermost, the providers above it can mount and start their
 * work while the screens are still held back. For a signed-out visitor no provider is added, and a
 * hook about pushes of former accounts runs instead. The API client has to be provided further
 * out, as the analytics bridge here reads it.
 */
import type { PropsWithChildren } from 'react';
import { PrefetchAuthedResources } from '@/account/PrefetchAuthedResources';
import { useIsSignedIn } from '@/account/signedIn';
import { GlobalGateProvider } from '@/analytics/GlobalGate';
import { InternalEventingProvider } from '@/analytics/InternalEventing';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { DirectQuibsProvider } from '@/directQuibs/DirectQuibsProvider';
import { ChannelHeaderImageUploadPreviewProvider } from '@/state/ChannelHeaderImageUploadPreview';
import { ContactsPermissionProvider } from '@/state/ContactsPermission';
import { DataDogTracker } from '@/state/DataDogTracker';
import { DirectQuibsAnimationsHistoryProvider } from '@/state/directQuibs/AnimationsHistory';
import { DirectQuibToTakeActionProvider } from '@/state/directQuibs/DirectQuibToTakeAction';
import { DirectQuibsDraftsProvider } from '@/state/directQuibs/Drafts';
import {
  DirectQuibsImagePreviewProvider,
  DirectQuibsVideoPreviewProvider,
} from '@/state/directQuibs/MediaPreviews';
import { InitPushNotifications } from '@/state/InitPushNotifications';
import { LocationPermissionProvider } from '@/state/LocationPermission';
import { MobileEventingProvider } from '@/state/MobileEventingProvider';
import { MobileExperimentationProvider } from '@/state/MobileExperimentationProvider';
import { NotificationsIconBadgeController } from '@/state/NotificationsIconBadgeController';
import { NotificationsInboxPrefetchProvider } from '@/state/NotificationsInboxPrefetchProvider';
import { PushNotificationPermissionProvider, useLeaveFormerPushes } from '@/state/PushNotificationPermission';
import { QuibToTakeActionProvider } from '@/state/QuibToTakeAction';
import { WebSocketsProvider } from '@/state/stream/WebSocketsProvider';
import { MobileUnseenProvider } from '@/state/Unseen';
import { UserAppContextProvider } from '@/state/UserAppContext';
import { VideoFeedSoundProvider } from '@/state/VideoFeedSound';
import { VideoFeedViewablilityProvider } from '@/state/VideoFeedViewablility';
import { VideoOverlayProvider } from '@/state/VideoOverlay';
import { nest, type Wrapper } from '@/utilities/nest';
import { PreloadGate } from './start/PreloadGate';
import { withSpinner } from './withSpinner';

/**
 * Connects the eventing provider to the backend, so that the provider itself needs no knowledge of
 * the API client. It hands each batch it gets to the client as an object with an events field.
 */
const InternalEventsToBackend = ({ children }: PropsWithChildren) => {
  const { apiClient } = useVellomireApiClient();
  return (
    <InternalEventingProvider recordEvents={events => apiClient.recordAnalyticsEvents({ events })}>
      {children}
    </InternalEventingProvider>
  );
};

/** Providers mounted while signed in, outermost first. A provider may use only those above it. */
const authedInitializers: readonly Wrapper[] = [
  UserAppContextProvider,
  PrefetchAuthedResources,
  DataDogTracker,
  withSpinner(MobileExperimentationProvider, 'MobileExperimentationProvider'),
  GlobalGateProvider,
  InternalEventsToBackend,
  MobileEventingProvider,
  PushNotificationPermissionProvider,
  withSpinner(ContactsPermissionProvider, 'ContactsPermissionProvider'),
  LocationPermissionProvider,
  WebSocketsProvider,
  DirectQuibsProvider,
  DirectQuibsAnimationsHistoryProvider,
  DirectQuibsDraftsProvider,
  DirectQuibsImagePreviewProvider,
  DirectQuibsVideoPreviewProvider,
  DirectQuibToTakeActionProvider,
  QuibToTakeActionProvider,
  ChannelHeaderImageUploadPreviewProvider,
  MobileUnseenProvider,
  NotificationsInboxPrefetchProvider,
  NotificationsIconBadgeController,
  InitPushNotifications,
  VideoOverlayProvider,
  VideoFeedViewablilityProvider,
  VideoFeedSoundProvider,
  PreloadGate,
];

/**
 * The list is a module constant, so the component types and their order are the same on every
 * render and React keeps the providers' state when this renders again.
 */
const AuthedInitializers = ({ children }: PropsWithChildren) => nest(authedInitializers, children);

/**
 * Adds no element of its own. The hook runs here because this component is mounted exactly while
 * nobody is signed in, including right after a sign-out.
 */
const UnauthedInitializers = ({ children }: PropsWithChildren) => {
  useLeaveFormerPushes();
  return children;
};

/** Two distinct component types, so that signing in or out remounts the whole subtree. */
export const AuthedOrUnauthedInitializers = ({ children }: PropsWithChildren) => {
  // Choose the type first and render it once below. When the hook goes from true to false, the
  // type at this position changes from AuthedInitializers to UnauthedInitializers, so React
  // discards the old providers with their state instead of updating them.
  const Initializers = useIsSignedIn() ? AuthedInitializers : UnauthedInitializers;
  return <Initializers>{children}</Initializers>;
};
