/*
 * Runs screens made by buildScreen in a real native stack and checks what the shared scaffold
 * adds: focus tracking, closing sheets on blur, the loading view and the error boundary. Pressing
 * a text on Feed leads to a screen that shows params, one that suspends or one that throws. An
 * Observer beside the navigator copies the providers' state into `seen`, which the assertions read
 * after each press has settled.
 */
import { NavigationContainer, useNavigation } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { use } from 'react';
import { Text } from 'react-native';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import type { RouteParameters } from '@/routing/routes';
import { DrawerProvider, useDrawer } from '@/state/Drawer';
import { FocusedScreenProvider, useFocusedScreen } from '@/state/FocusedScreen';
import { NavigationHistoryProvider, useNavigationHistory } from '@/state/NavigationHistory';
import { endAnimations } from '@/testing/fakeSheet';
import { buildScreen, type ScreenTable } from './buildScreen';

jest.mock('@/errors/trackError');
// The fake sheet has no real animation; the test finishes closing with `endAnimations` from the
// same module.
jest.mock('@/components/sheets/Sheet', () => jest.requireActual('@/testing/fakeSheet'));

const Stack = createNativeStackNavigator<RouteParameters>();

/**
 * The link to User sits inside the sheet, so following it blurs Feed while its sheet is still
 * open.
 */
const HomeScreen = buildScreen({ name: 'Feed' }, () => {
  const { navigate } = useNavigation<{ navigate: (...target: unknown[]) => void }>();
  const sheet = useBottomSheetModalRef();
  return (
    <>
      <Text onPress={() => sheet.current?.present()}>Open the sheet</Text>
      <Text onPress={() => navigate('Zints')}>To what never loads</Text>
      <Text onPress={() => navigate('Storage')}>To what breaks</Text>
      <BottomSheetModal name="sheet" ref={sheet}>
        <Text onPress={() => navigate('User', { zun: 7 })}>To the user</Text>
      </BottomSheetModal>
    </>
  );
});

/**
 * `trackedAs` differs from the route name so that the test can tell which of the two gets
 * recorded.
 */
const UserScreen = buildScreen({ name: 'User', trackedAs: 'Profile' }, ({ route }) => {
  const { goBack } = useNavigation();
  return <Text onPress={goBack}>User {route.params.zun}</Text>;
});

/**
 * `use` suspends on this for good, which keeps the custom loading indicator on screen.
 */
const never = new Promise<string>(() => {});
const NeverScreen = buildScreen({ name: 'Zints', customLoadingIndicator: <Text>Patience</Text> }, () => (
  <Text>{use(never)}</Text>
));

/**
 * Read during render, so flipping it has no effect until the body renders again. It stays false
 * once the error test has changed it.
 */
let isBroken = true;
const BrokenScreen = buildScreen({ name: 'Storage' }, () => {
  const { goBack } = useNavigation();
  if (isBroken) throw new TypeError('undefined is not a function');
  return <Text onPress={goBack}>Mended</Text>;
});

// @ts-expect-error A screen fits only the route it was built for, even where the params are alike.
({ Zints: () => BrokenScreen }) satisfies ScreenTable;

const seen: {
  focused?: ReturnType<typeof useFocusedScreen>['focusedScreen'];
  history: () => (string | undefined)[];
  swipeEnabled?: boolean;
} = { history: () => [] };

/**
 * Rendered outside the NavigationContainer but inside the state providers, so it reads the same
 * state whichever screen has focus.
 */
const Observer = () => {
  const { navigationHistory } = useNavigationHistory();
  seen.focused = useFocusedScreen().focusedScreen;
  seen.swipeEnabled = useDrawer().swipeEnabled;
  seen.history = () => navigationHistory.map(({ type, name }) => `${type} ${name}`);
  return null;
};

/**
 * The empty `act` flushes effects and resolved promises that the press left behind, such as those
 * of the navigation.
 */
const press = async (text: string) => {
  await userEvent.press(screen.getByText(text));
  await act(async () => {});
};

// Jest waits for the promise that `render` returns. Each test gets a new tree and QueryClient, so
// focus and history start afresh with Feed.
beforeEach(() =>
  render(
    <QueryClientProvider client={new QueryClient()}>
      <FocusedScreenProvider>
        <DrawerProvider>
          <NavigationHistoryProvider>
            <NavigationContainer>
              <BottomSheetHost>
                <Stack.Navigator>
                  <Stack.Screen name="Feed" component={HomeScreen} />
                  <Stack.Screen name="User" component={UserScreen} />
                  <Stack.Screen name="Zints" component={NeverScreen} />
                  <Stack.Screen name="Storage" component={BrokenScreen} />
                </Stack.Navigator>
              </BottomSheetHost>
            </NavigationContainer>
            <Observer />
          </NavigationHistoryProvider>
        </DrawerProvider>
      </FocusedScreenProvider>
    </QueryClientProvider>,
  ),
);

test('a screen is recorded on each focus, and closes its sheets on blur', async () => {
  expect(seen).toMatchObject({ focused: { name: 'Feed' }, swipeEnabled: true });

  await press('Open the sheet');
  await press('To the user');
  await endAnimations();
  // Pushing User leaves Feed mounted beneath it, so the sheet has to be closed by the blur.
  expect(screen.queryByText('To the user')).toBeNull();
  // Two routes are now in the stack, and the drawer's swipe is enabled only while there is one.
  expect(seen).toMatchObject({ focused: { name: 'Profile', params: { zun: 7 } }, swipeEnabled: false });

  await press('User 7');
  expect(seen).toMatchObject({ focused: { name: 'Feed' }, swipeEnabled: true });
  // Feed appears twice though it was mounted once: the history follows focus, not mounting.
  expect(seen.history()).toEqual(['screenFocused Feed', 'screenFocused Profile', 'screenFocused Feed']);

  await press('To what never loads');
  expect(screen.getByText('Patience')).toBeTruthy();
});

test('an error is contained in its screen, and "Try again" remounts it', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await press('To what breaks');
  // Must come before the retry, which renders the body at once and would otherwise throw again.
  isBroken = false;
  await press('Try again');
  await press('Mended');
  // `toEqual` ignores undefined properties, so the missing params of Feed don't matter here.
  expect(seen.focused).toEqual({ name: 'Feed' });
});
