import {
  type NavigationProp,
  type ParamListBase,
  type RouteProp,
  useNavigation,
} from '@react-navigation/native';
import {
  type ComponentType,
  Fragment,
  type FunctionComponent,
  type PropsWithChildren,
  type ReactElement,
  Suspense,
  useState,
} from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { createPromptGuard, PromptGuardContext } from '@/components/prompts/promptGuard';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { DrawerOpenerProvider } from '@/routing/drawerOpener';
import type { RouteName, RouteParameters } from '@/routing/routes';
import { AnalyticsProvider } from '@/state/AnalyticsProvider';
import { MobileEventingProvider } from '@/state/MobileEventingProvider';
import { RetryableErrorBoundary } from './RetryableErrorBoundary';
import { ScreenFrame, type ScreenFrameOptions } from './ScreenFrame';
import { ScreenContext } from './useScreen';
import { useScreenTracking } from './useScreenTracking';

type ScreenOptions<Name extends RouteName = RouteName> = ScreenFrameOptions & {
  /** The route that shows this screen. It decides the type of the params. */
  name: Name;
  /** The screen's name in histories and reports, if it differs from the route name. */
  trackedAs?: string;
  customLoadingIndicator?: ReactElement;
  /** Wraps the loading and retry views. A screen that draws its own header offers a way out here. */
  FallbackFrame?: ComponentType<PropsWithChildren>;
};

export type ScreenProps<Name extends RouteName> = {
  route: { key: string; params: RouteParameters[Name] };
};

export type Screen<Name extends RouteName> = FunctionComponent<ScreenProps<Name>> & { routeName: Name };

/** The drawer is a navigator; every other route shows a screen. */
export type ScreenName = Exclude<RouteName, 'Drawer'>;

/**
 * An area's screens by route. Each entry is a function so that a screen's module is evaluated only when the
 * screen is first shown.
 */
export type ScreenTable = { [Name in ScreenName]?: () => Screen<Name> };

/** Errors are contained in their screen, unless the account has moved to another key. */
export const isScreenLevelError = (error: unknown) => !isApiTokenAuthError(error);

const Content = ({
  name,
  trackedAs = name,
  customLoadingIndicator,
  FallbackFrame = Fragment,
  params,
  children,
  ...frame
}: PropsWithChildren<ScreenOptions & { params: RouteProp<ParamListBase>['params'] }>) => {
  useScreenTracking(trackedAs, params);

  const indicator = customLoadingIndicator ?? (
    <FullScreenLoadingIndicator debugName={`Screen#${trackedAs}`} />
  );
  return (
    <ScreenFrame {...frame}>
      <RetryableErrorBoundary accepts={isScreenLevelError} FailureFrame={FallbackFrame}>
        <Suspense fallback={<FallbackFrame>{indicator}</FallbackFrame>}>{children}</Suspense>
      </RetryableErrorBoundary>
    </ScreenFrame>
  );
};

const Scaffold = (
  props: PropsWithChildren<ScreenOptions & { params: RouteProp<ParamListBase>['params'] }>,
) => {
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const [guard] = useState(createPromptGuard);
  const { insetTop = false, insetBottom = false } = props;
  return (
    <AnalyticsProvider>
      <MobileEventingProvider>
        <DrawerOpenerProvider value={navigation}>
          <PromptGuardContext value={guard}>
            <ScreenContext value={{ insetTop, insetBottom }}>
              <Content {...props} />
            </ScreenContext>
          </PromptGuardContext>
        </DrawerOpenerProvider>
      </MobileEventingProvider>
    </AnalyticsProvider>
  );
};

/** Wraps a screen's body in the shared scaffold. `Body` must be a named component, or the compiler skips it. */
export const buildScreen = <Name extends RouteName>(
  options: ScreenOptions<Name>,
  Body: ComponentType<ScreenProps<NoInfer<Name>>>,
): Screen<Name> => {
  const BuiltScreen = ({ route }: ScreenProps<Name>) => (
    <Scaffold {...options} params={route.params}>
      <Body route={route} />
    </Scaffold>
  );
  return Object.assign(BuiltScreen, { displayName: `${options.name}Screen`, routeName: options.name });
};
