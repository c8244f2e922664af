/*
 * Builds the outermost stack in two forms, one for signed-in and one for signed-out users. The
 * signed-in form holds the drawer with the tabs, and above it the screens that cover them; the
 * signed-out form holds a nested stack of its own. Screen elements are made once from tables of
 * options, and those that both forms need are kept apart so that each can include them.
 */
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { useState } from 'react';
import { Platform } from 'react-native';
import { useIsSignedIn } from '@/account/signedIn';
import { headerLeftAligned } from '@/components/screen/LeftAlignedHeader';
import type { rootRoutes } from '@/routing/routes';
import { useUserAppContext } from '@/state/UserAppContext';
import { DrawerNavigator } from '../drawer/DrawerNavigator';
import {
  modal,
  type ScreenOptionsOf,
  type ScreenPlace,
  useDefaultStackScreenOptions,
  withoutHeader,
} from '../stackOptions';
import { slideScreens } from './slideScreens';
import { screensOf } from './stack';
import { UnauthedStackNavigator } from './UnauthedStackNavigator';

const Stack = createNativeStackNavigator();

/** Slides over the app, and can only be closed by its own buttons. */
const overlay = ({ route, navigation }: ScreenPlace): NativeStackNavigationOptions => {
  const { routes } = navigation.getState();
  // Routes run from bottom to top, so the search stops at whichever comes first: an AppFrame below
  // this screen, or the screen itself. In Drawer > AppFrame > ComposerAction it finds AppFrame; in
  // Drawer > ComposerAction > AppFrame it finds ComposerAction, so a mini app opened above doesn't
  // change the form.
  const lower = routes.find(({ name, key }) => name === 'AppFrame' || key === route.key);
  return {
    ...withoutHeader,
    gestureEnabled: false,
    animation: 'slide_from_bottom',
    animationDuration: 150,
    // iOS would show what opens above a mini app as a card, with room for a status bar that doesn't lie over it.
    presentation: Platform.OS === 'ios' && lower?.name === 'AppFrame' ? 'fullScreenModal' : undefined,
  };
};

/**
 * The type asks for an entry for each root route but the two left out, which are registered
 * separately below.
 */
const coveringScreenOptions: ScreenOptionsOf<Omit<typeof rootRoutes, 'Drawer' | 'SelectCountry'>> = {
  NewUserFollowInstructions: withoutHeader,
  CreateQuib: overlay,
  PreviewQuib: { title: 'Preview', gestureEnabled: false, animationDuration: 150 },
  DraftQuibs: { ...modal, title: 'Drafts' },
  ComposerAction: overlay,
  PaidInvite: { headerTitle: 'Gift a Vellomire account', header: headerLeftAligned() },
  PaidInviteSponsoredInvites: { title: 'Invites' },
  // A function, because the back button depends on the params: it shows if the route was given
  // channel images.
  PaidInviteShare: ({ route }) => ({
    headerTitle: 'Share invite',
    header: headerLeftAligned({ cancelPopsToTop: true }),
    headerBackVisible: !!route.params.paidInviteChannelImages,
  }),
  AppFrame: { ...modal, ...withoutHeader },
  SelectQuibAction: { ...modal, title: 'Select action' },
};

const coveringScreens = screensOf(Stack, coveringScreenOptions);
const sharedScreens = screensOf(Stack, {
  SelectCountry: { ...modal, title: 'Select country' },
} satisfies ScreenOptionsOf<Pick<typeof rootRoutes, 'SelectCountry'>>);

/**
 * New users are first asked to follow people. Decided once, so that a later response can't remove the screen.
 */
const useFirstRoute = () => {
  const { newUserStatus } = useUserAppContext();
  // Without a status, or with a target count that is missing or 0, the app starts at the drawer.
  // The function runs on the first render alone.
  const [firstRoute] = useState(() =>
    newUserStatus?.showFollowInstructions && (newUserStatus.targetFollowingCount ?? 0) > 0
      ? 'NewUserFollowInstructions'
      : 'Drawer',
  );
  return firstRoute;
};

export const SignedInStack = () => {
  const defaults = useDefaultStackScreenOptions();
  return (
    <Stack.Navigator layout={slideScreens} initialRouteName={useFirstRoute()} screenOptions={defaults}>
      <Stack.Screen name="Drawer" component={DrawerNavigator} options={withoutHeader} />
      {coveringScreens}
      {sharedScreens}
    </Stack.Navigator>
  );
};

/**
 * No initial route is named, so the first screen declared is the one shown; UnauthedStack has to
 * stay above the shared screens.
 */
const SignedOutStack = () => {
  const defaults = useDefaultStackScreenOptions();
  return (
    <Stack.Navigator layout={slideScreens} screenOptions={defaults}>
      <Stack.Screen
        name="UnauthedStack"
        component={UnauthedStackNavigator}
        options={{ ...withoutHeader, animation: 'none' }}
      />
      {sharedScreens}
    </Stack.Navigator>
  );
};

/** The outermost stack; its screens depend on whether the user is signed in. */
export const RootStack = () => (useIsSignedIn() ? <SignedInStack /> : <SignedOutStack />);
