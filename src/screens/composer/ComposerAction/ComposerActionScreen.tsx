/*
 * Hosts a composer action opened with the route's parameters, under a header with a cancel button.
 * Cancelling and creating a quib both leave the screen, but through different navigation hooks.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import type { PropsWithChildren } from 'react';
import {
  ComposerActionContent,
  ComposerActionHeader,
} from '@/components/composerActions/ComposerActionContent';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import type { RouteParameters } from '@/routing/routes';
import { usePop, useUnmediatedNavigation } from '@/routing/useNavigationMethods';

/**
 * Receives nothing but children, so it reads the URL from the route itself. The parameters may be
 * absent, hence `params?.url`; the cancel button works without them.
 */
const WithHeader = ({ children }: PropsWithChildren) => {
  const { params } = useRoute<RouteProp<RouteParameters, 'ComposerAction'>>();
  const cancel = usePop();
  return (
    <>
      <ComposerActionHeader url={params?.url} onCancelPress={() => cancel()} />
      {children}
    </>
  );
};

const ComposerActionScreenContent = ({ route }: ScreenProps<'ComposerAction'>) => {
  const cancel = usePop();
  // Used only after a quib is created. Cancelling goes through `usePop` instead, as it does in
  // `WithHeader`.
  const { pop } = useUnmediatedNavigation();
  return (
    // Opened from a link, the page would otherwise keep running under the new composer.
    <ComposerActionContent {...route.params} onCancelPress={() => cancel()} onCreateQuib={() => pop()} />
  );
};

export const ComposerActionScreen = buildScreen(
  { name: 'ComposerAction', insetTop: true, insetBottom: true, FallbackFrame: WithHeader },
  ComposerActionScreenContent,
);
