/*
 * Lists the wrappers that stand between the root and the navigation, in the order in which they
 * depend on each other. Logging, error history, the root error boundary and the splash state come
 * first, so later failures can be recorded and shown. The connection status stands above
 * AppDataPreloader, which checks it before fetching, and the preloaded config is then read by
 * EnsureMinAppVersion. Wallet, device, version and timeout history stand above the API client,
 * which takes its metadata and callbacks from them. The client in turn stands above
 * UserDataPreloader and the signed-in initializers. Check the hooks a wrapper calls before moving
 * it.
 */
import { type PropsWithChildren, Suspense } from 'react';
import { StatusBar, useColorScheme } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { AuthTokenProvider } from '@/account/AuthToken';
import { CheckForOverTheAirUpdateProvider } from '@/account/CheckForOverTheAirUpdate';
import { ClearCacheOnVersionChange } from '@/account/ClearCacheOnVersionChange';
import { ConnectionStatusProvider } from '@/account/ConnectionStatus';
import { DataSaverProvider } from '@/account/DataSaver';
import { InAppPurchasesProvider } from '@/account/InAppPurchases';
import { OnboardingStateErrorProvider } from '@/account/OnboardingStateError';
import { RecoveryStoreProvider } from '@/account/RecoveryStore';
import { ResetQueryCacheOnBaseUrlChange } from '@/account/ResetQueryCacheOnBaseUrlChange';
import { SessionBreadcrumbs } from '@/account/SessionBreadcrumbs';
import { SyncChannelProvider } from '@/account/SyncChannel';
import { VersionProvider } from '@/account/Version';
import { WalletProvider } from '@/account/Wallet';
import { AnalyticsEnabledProvider } from '@/analytics/AnalyticsEnabled';
import { WrappedDatadogProvider } from '@/analytics/WrappedDatadogProvider';
import { AppDataPreloader } from '@/app/start/AppDataPreloader';
import { EnsureMinAppVersion } from '@/app/start/EnsureMinAppVersion';
import { MobileVellomireApiClientProvider } from '@/app/start/MobileVellomireApiClientProvider';
import { LightBoxProvider } from '@/components/lightBox/LightBox';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ThemeProvider } from '@/components/theme/ThemeProvider';
import { DebugCryptographyProvider } from '@/cryptography/DebugCryptography';
import { DebugLogsProvider } from '@/errors/DebugLogs';
import { ErrorHistoryProvider } from '@/errors/ErrorHistory';
import { WebViewCacheWiperProvider } from '@/miniapps/WebViewCacheWiper';
import { BlurOverlayProvider } from '@/state/BlurOverlay';
import { BottomTabProvider } from '@/state/BottomTab';
import { ComposerOptimisticImagesProvider } from '@/state/ComposerOptimisticImages';
import { DeviceProvider } from '@/state/Device';
import { DrawerProvider } from '@/state/Drawer';
import { FocusedScreenProvider } from '@/state/FocusedScreen';
import { GiftZintsSelectedUserProvider } from '@/state/GiftZintsSelectedUser';
import { GlobalPromptsProvider } from '@/state/GlobalPrompts';
import { HeaderProvider } from '@/state/Header';
import { LocalStorageProvider } from '@/state/LocalStorageProvider';
import { ManuallyManagedKeyboardsControllerProvider } from '@/state/ManuallyManagedKeyboardsController';
import { MintWithZintsSelectedAssetProvider } from '@/state/MintWithZintsSelectedAsset';
import { NavigationHistoryProvider } from '@/state/NavigationHistory';
import { SplashProvider } from '@/state/Splash';
import { TabViewNavigationStateProvider } from '@/state/TabViewNavigationState';
import { TimeoutHistoryProvider } from '@/state/TimeoutHistory';
import { UnfocusInputsProvider } from '@/state/UnfocusInputs';
import { UserHeightProvider } from '@/state/UserHeight';
import type { Wrapper } from '@/utilities/nest';
import { RootConnectedWalletProvider } from '@/wallet/RootConnectedWallet';
import { EthereumRpcProvider } from '@/wallet/rpc/EthereumRpc';
import { AuthedOrUnauthedInitializers } from './initializers';
import { AndroidBottomBarBackgroundColorHandler } from './start/AndroidBottomBarBackgroundColorHandler';
import { RootErrorBoundary } from './start/RootErrorBoundary';
import { UserDataPreloader } from './start/UserDataPreloader';
import { withSpinner } from './withSpinner';

/**
 * Sets the colour of the status bar's text from the system's colour scheme, not from the app's
 * theme: ThemeProvider is further down the list and can't be read from here. A dark scheme gives
 * light text, and any other value, including no preference, gives dark text. The bar is a sibling
 * of the children and stands above RootErrorBoundary, so it stays mounted when that boundary swaps
 * the app for its error screen. The hook is called inside the JSX but still runs on every render,
 * as the rules of hooks demand.
 */
const BesideStatusBar = ({ children }: PropsWithChildren) => (
  <>
    <StatusBar barStyle={useColorScheme() === 'dark' ? 'light-content' : 'dark-content'} />
    {children}
  </>
);

/**
 * Catches what suspends below it without a nearer boundary, such as a provider that reads a query
 * while rendering. The wrappers listed above it are outside its reach, so one that suspends there
 * wouldn't get this indicator. It has to stay below ThemeProvider and SafeAreaProvider if the
 * indicator is to use them, and above the wrappers that load data. On a first mount, React throws
 * away the unfinished tree and renders it again when the data arrives, so work started during
 * render may start twice. Work that must happen once belongs in an effect.
 */
const LoadingBoundary = ({ children }: PropsWithChildren) => (
  <Suspense fallback={<FullScreenLoadingIndicator debugName="App#Suspense" />}>{children}</Suspense>
);

/**
 * The providers around the navigation, outermost first. Each may use only those above it, and several don't
 * render their children until they are ready.
 */
export const providers: readonly Wrapper[] = [
  WrappedDatadogProvider,
  ErrorHistoryProvider,
  DebugLogsProvider,
  BesideStatusBar,
  RootErrorBoundary,
  SplashProvider,
  VersionProvider,
  DeviceProvider,
  FocusedScreenProvider,
  AnalyticsEnabledProvider,
  ThemeProvider,
  HeaderProvider,
  AndroidBottomBarBackgroundColorHandler,
  DrawerProvider,
  BottomTabProvider,
  TabViewNavigationStateProvider,
  DebugCryptographyProvider,
  LightBoxProvider,
  TimeoutHistoryProvider,
  NavigationHistoryProvider,
  UserHeightProvider,
  UnfocusInputsProvider,
  SafeAreaProvider,
  ManuallyManagedKeyboardsControllerProvider,
  LoadingBoundary,
  RetryableErrorBoundary,
  ConnectionStatusProvider,
  DataSaverProvider,
  ClearCacheOnVersionChange,
  CheckForOverTheAirUpdateProvider,
  AppDataPreloader,
  EnsureMinAppVersion,
  OnboardingStateErrorProvider,
  withSpinner(WalletProvider, 'WalletProvider'),
  MobileVellomireApiClientProvider,
  withSpinner(AuthTokenProvider, 'AuthTokenProvider'),
  SessionBreadcrumbs,
  ResetQueryCacheOnBaseUrlChange,
  SyncChannelProvider,
  withSpinner(RecoveryStoreProvider, 'RecoveryStoreProvider'),
  InAppPurchasesProvider,
  UserDataPreloader,
  AuthedOrUnauthedInitializers,
  GlobalPromptsProvider,
  EthereumRpcProvider,
  RootConnectedWalletProvider,
  WebViewCacheWiperProvider,
  MintWithZintsSelectedAssetProvider,
  GiftZintsSelectedUserProvider,
  BlurOverlayProvider,
  ComposerOptimisticImagesProvider,
  LocalStorageProvider,
];
