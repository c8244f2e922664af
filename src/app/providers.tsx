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
import { AppDataPreloader } from '@/app/start/AppDataPreloader';
import { EnsureMinAppVersion } from '@/app/start/EnsureMinAppVersion';
import { MobileVellomireApiClientProvider } from '@/app/start/MobileVellomireApiClientProvider';
import { LightBoxProvider } from '@/components/lightBox/LightBox';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ThemeProvider } from '@/components/theme/ThemeProvider';
import type { Wrapper } from '@/utilities/nest';
import { AnalyticsEnabledProvider } from './analytics/AnalyticsEnabled';
import { WrappedDatadogProvider } from './analytics/WrappedDatadogProvider';
import { BlurOverlayProvider } from './contexts/BlurOverlay';
import { BottomTabProvider } from './contexts/BottomTab';
import { ComposerOptimisticImagesProvider } from './contexts/ComposerOptimisticImages';
import { DeviceProvider } from './contexts/Device';
import { DrawerProvider } from './contexts/Drawer';
import { FocusedScreenProvider } from './contexts/FocusedScreen';
import { GiftZintsSelectedUserProvider } from './contexts/GiftZintsSelectedUser';
import { GlobalPromptsProvider } from './contexts/GlobalPrompts';
import { HeaderProvider } from './contexts/Header';
import { LocalStorageProvider } from './contexts/LocalStorageProvider';
import { ManuallyManagedKeyboardsControllerProvider } from './contexts/ManuallyManagedKeyboardsController';
import { MintWithZintsSelectedAssetProvider } from './contexts/MintWithZintsSelectedAsset';
import { NavigationHistoryProvider } from './contexts/NavigationHistory';
import { NftGroupWidthProvider, NftHeightProvider } from './contexts/NftSizes';
import { SplashProvider } from './contexts/Splash';
import { TabViewNavigationStateProvider } from './contexts/TabViewNavigationState';
import { TimeoutHistoryProvider } from './contexts/TimeoutHistory';
import { UnfocusInputsProvider } from './contexts/UnfocusInputs';
import { UserHeightProvider } from './contexts/UserHeight';
import { DebugLogsProvider } from './errors/DebugLogs';
import { ErrorHistoryProvider } from './errors/ErrorHistory';
import { AuthedOrUnauthedInitializers } from './initializers';
import { AndroidBottomBarBackgroundColorHandler } from './start/AndroidBottomBarBackgroundColorHandler';
import { RootErrorBoundary } from './start/RootErrorBoundary';
import { UserDataPreloader } from './start/UserDataPreloader';
import { PubSubProvider } from './stream/PubSub';

const BesideStatusBar = ({ children }: PropsWithChildren) => (
  <>
    <StatusBar barStyle={useColorScheme() === 'dark' ? 'light-content' : 'dark-content'} />
    {children}
  </>
);

const LoadingBoundary = ({ children }: PropsWithChildren) => (
  <Suspense fallback={<FullScreenLoadingIndicator debugName="App#Suspense" />}>{children}</Suspense>
);

/**
 * Everything around the navigation, outermost first. A provider may use only those above it, and several of
 * them hold back what lies below until they are ready.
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
  LightBoxProvider,
  TimeoutHistoryProvider,
  NavigationHistoryProvider,
  UserHeightProvider,
  NftHeightProvider,
  NftGroupWidthProvider,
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
  WalletProvider,
  MobileVellomireApiClientProvider,
  AuthTokenProvider,
  SessionBreadcrumbs,
  ResetQueryCacheOnBaseUrlChange,
  SyncChannelProvider,
  RecoveryStoreProvider,
  InAppPurchasesProvider,
  PubSubProvider,
  UserDataPreloader,
  AuthedOrUnauthedInitializers,
  GlobalPromptsProvider,
  MintWithZintsSelectedAssetProvider,
  GiftZintsSelectedUserProvider,
  BlurOverlayProvider,
  ComposerOptimisticImagesProvider,
  LocalStorageProvider,
];
