import {
  type NavigationProp,
  type ParamListBase,
  type Route,
  type RouteProp,
  useNavigation,
} from '@react-navigation/native';
import {
  type ComponentType,
  type PropsWithChildren,
  type ReactElement,
  Suspense,
  useEffect,
  useState,
} from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { createPromptGuard, PromptGuardContext } from '@/components/prompts/promptGuard';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { DrawerOpenerProvider } from '@/routing/drawerOpener';
import { AnalyticsProvider } from '@/state/AnalyticsProvider';
import { MobileEventingProvider } from '@/state/MobileEventingProvider';
import { RetryableErrorBoundary } from './RetryableErrorBoundary';
import { ScreenFrame, type ScreenFrameOptions } from './ScreenFrame';
import { ScreenContext } from './useScreen';
import { useScreenTracking } from './useScreenTracking';

type ScreenOptions = ScreenFrameOptions & {
  /** What histories and reports call the screen, usually like its route. */
  name: string;
  /** How many milliseconds a screen that isn't in front waits before it is drawn. */
  initialRenderDelay?: number;
  customLoadingIndicator?: ReactElement;
};

export type ScreenProps<Params extends object | undefined = undefined> = { route: Route<string, Params> };

/** Whatever breaks one screen leaves the others usable, unless the account itself is gone. */
const concernsScreenAlone = (error: unknown) => !isApiTokenAuthError(error);

const Content = ({
  name,
  initialRenderDelay = 0,
  customLoadingIndicator,
  params,
  children,
  ...frame
}: PropsWithChildren<ScreenOptions & { params: RouteProp<ParamListBase>['params'] }>) => {
  const isFocused = useScreenTracking(name, params);
  const [hasWaited, setHasWaited] = useState(initialRenderDelay === 0);
  useEffect(() => {
    const timer = setTimeout(() => setHasWaited(true), initialRenderDelay);
    return () => clearTimeout(timer);
  }, [initialRenderDelay]);
  if (isFocused && !hasWaited) setHasWaited(true);

  const indicator = customLoadingIndicator ?? <FullScreenLoadingIndicator debugName={`Screen#${name}`} />;
  return (
    <ScreenFrame {...frame}>
      <RetryableErrorBoundary accepts={concernsScreenAlone}>
        <Suspense fallback={indicator}>{hasWaited && children}</Suspense>
      </RetryableErrorBoundary>
    </ScreenFrame>
  );
};

const Scaffold = (
  props: PropsWithChildren<ScreenOptions & { params: RouteProp<ParamListBase>['params'] }>,
) => {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const [guard] = useState(createPromptGuard);
  return (
    <AnalyticsProvider>
      <MobileEventingProvider>
        <DrawerOpenerProvider value={navigation}>
          <PromptGuardContext value={guard}>
            <ScreenContext value={{ insetTop: props.insetTop ?? false }}>
              <Content {...props} />
            </ScreenContext>
          </PromptGuardContext>
        </DrawerOpenerProvider>
      </MobileEventingProvider>
    </AnalyticsProvider>
  );
};

/** The frame that every route's screen stands in. */
export const buildScreen = <Params extends object | undefined = undefined>(
  options: ScreenOptions,
  Body: ComponentType<ScreenProps<Params>>,
) => {
  const Screen = ({ route }: ScreenProps<Params>) => (
    <Scaffold {...options} params={route.params ?? undefined}>
      <Body route={route} />
    </Scaffold>
  );
  Screen.displayName = `${options.name}Screen`;
  return Screen;
};
