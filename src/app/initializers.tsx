import type { PropsWithChildren } from 'react';
import { PrefetchAuthedResources } from '@/account/PrefetchAuthedResources';
import { useIsSignedIn } from '@/account/signedIn';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { nest, type Wrapper } from '@/utilities/nest';
import { GlobalGateProvider } from './analytics/GlobalGate';
import { InternalEventingProvider } from './analytics/InternalEventing';
import { DataDogTracker } from './contexts/DataDogTracker';
import { MobileEventingProvider } from './contexts/MobileEventingProvider';
import { MobileExperimentationProvider } from './contexts/MobileExperimentationProvider';
import { NotificationsIconBadgeController } from './contexts/NotificationsIconBadgeController';
import { QuibToTakeActionProvider } from './contexts/QuibToTakeAction';
import { MobileUnseenProvider } from './contexts/Unseen';
import { UserAppContextProvider } from './contexts/UserAppContext';
import { VideoFeedSoundProvider } from './contexts/VideoFeedSound';
import { VideoFeedViewablilityProvider } from './contexts/VideoFeedViewablility';
import { VideoOverlayProvider } from './contexts/VideoOverlay';
import { PreloadGate } from './start/PreloadGate';
import { WebSocketsProvider } from './stream/WebSocketsProvider';

const InternalEventsToBackend = ({ children }: PropsWithChildren) => {
  const { apiClient } = useVellomireApiClient();
  return (
    <InternalEventingProvider recordEvents={events => apiClient.recordAnalyticsEvents({ events })}>
      {children}
    </InternalEventingProvider>
  );
};

/** What runs while somebody is signed in, outermost first. A provider may use only those above it. */
const authedInitializers: readonly Wrapper[] = [
  UserAppContextProvider,
  PrefetchAuthedResources,
  DataDogTracker,
  MobileExperimentationProvider,
  GlobalGateProvider,
  InternalEventsToBackend,
  MobileEventingProvider,
  WebSocketsProvider,
  QuibToTakeActionProvider,
  MobileUnseenProvider,
  NotificationsIconBadgeController,
  VideoOverlayProvider,
  VideoFeedViewablilityProvider,
  VideoFeedSoundProvider,
  PreloadGate,
];

const AuthedInitializers = ({ children }: PropsWithChildren) => nest(authedInitializers, children);

const UnauthedInitializers = ({ children }: PropsWithChildren) => children;

/** Two types of component, so that signing in or out builds everything below anew. */
export const AuthedOrUnauthedInitializers = ({ children }: PropsWithChildren) => {
  const Initializers = useIsSignedIn() ? AuthedInitializers : UnauthedInitializers;
  return <Initializers>{children}</Initializers>;
};
