import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { Platform } from 'react-native';
import { BackButton } from '@/components/screen/BackButton';
import { topBarHeight } from '@/components/screen/useTopBar';
import { fontFor } from '@/components/theme/fonts';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { RouteName, RouteParameters } from '@/routing/routes';

/** A screen among those of its stack. */
export type ScreenPlace = {
  route: { key: string };
  navigation: { getState: () => { routes: { key: string; name: string }[] } };
};

/** The options of a route, where they differ from those of its stack. */
type ScreenOptions<Name extends RouteName> =
  | NativeStackNavigationOptions
  | ((screen: ScreenPlace & { route: { params: RouteParameters[Name] } }) => NativeStackNavigationOptions);

export type ScreenOptionsOf<Routes> = { [Name in keyof Routes & RouteName]: ScreenOptions<Name> };

export const withoutHeader = { headerShown: false } satisfies NativeStackNavigationOptions;

/** For headers whose title stands beside the back button, as it also holds a name or a link. */
export const titleAtLeft = { headerTitleAlign: 'left' } satisfies NativeStackNavigationOptions;

/** A modal that covers the tabs and closes with a swipe down. */
export const modal = {
  presentation: 'modal',
  gestureDirection: 'vertical',
  animationDuration: 150,
} satisfies NativeStackNavigationOptions;

const getTitleStyle = () => {
  const { fontFamily, fontWeight = '600' } = fontFor({ fontWeight: '600' }) ?? {};
  return { fontSize: 17, fontFamily, fontWeight };
};

// Native headers add their own back button, and have heights of their own.
const getBrowserHeader = (backgroundColor: string): NativeStackNavigationOptions => {
  const headerStyle = { backgroundColor, height: topBarHeight };
  return { headerStyle, headerLeft: ({ canGoBack }) => canGoBack && <BackButton /> };
};

/** The default options of every stack. */
export const useDefaultStackScreenOptions = (): NativeStackNavigationOptions => {
  const { colors } = useTheme();
  return {
    headerBackButtonDisplayMode: 'minimal',
    headerBackButtonMenuEnabled: false,
    headerShadowVisible: false,
    headerTitleAlign: 'center',
    headerTintColor: colors.navHeaderTint,
    headerStyle: { backgroundColor: colors.bgNavBar },
    headerTitleStyle: getTitleStyle(),
    contentStyle: { backgroundColor: colors.bgAppStart },
    gestureEnabled: true,
    fullScreenGestureEnabled: true,
    ...(Platform.OS === 'web' && getBrowserHeader(colors.bgNavBar)),
  };
};
