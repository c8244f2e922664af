import { createNavigationContainerRef, NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react-native';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { usePollWhileFocused } from '@/components/onboarding/usePollWhileFocused';
import { showAlert } from '@/platform/showAlert';

jest.mock('@/platform/showAlert', () => ({ showAlert: jest.fn() }));

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();
const names = () => navigation.getRootState()?.routes.map(({ name }) => name);

const check = jest.fn();
const onResult = jest.fn();
const onFailure = jest.fn();

const Plain = () => null;
const Guarded = () => {
  useOnboardingScreen({ title: 'A step' });
  return null;
};
const Unguarded = () => {
  useOnboardingScreen({ title: 'A step', noBackWarning: true });
  return null;
};
const Polling = () => {
  usePollWhileFocused({ check, onResult, onFailure, firstWait: 1000, wait: 3000 });
  return null;
};

/**
 * Landing comes first in the navigator, so it is the initial route, and the screen under test is
 * pushed on top of it. Without that there would be nothing to go back to.
 */
const open = async (name: string) => {
  await render(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Landing" component={Plain} />
        <Stack.Screen name="Guarded" component={Guarded} />
        <Stack.Screen name="Unguarded" component={Unguarded} />
        <Stack.Screen name="Polling" component={Polling} />
        <Stack.Screen name="Next" component={Plain} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(() => navigation.dispatch(StackActions.push(name)));
};

/**
 * The async form lets promises settle between timers, which a poll needs: its next timer is set
 * only after a check has ended.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(() => {
  jest.clearAllMocks();
  jest.useFakeTimers();
});

describe('leaving a step', () => {
  const response = (text: string) =>
    act(async () => {
      // Takes the buttons from the latest alert, its third argument, and presses the one with this
      // text. If there is none, nothing happens and the assertion that follows decides.
      const [, , buttons] = jest.mocked(showAlert).mock.lastCall ?? [];
      buttons?.find(button => button.text === text)?.onPress?.();
    });

  test('going back asks for confirmation, then leaves all steps at once', async () => {
    // Puts a second screen below the guarded one, so that leaving all steps differs from going
    // back by one.
    await open('Next');
    await act(() => navigation.dispatch(StackActions.push('Guarded')));
    await act(() => navigation.goBack());
    // A second attempt while the question is still open must not open another alert.
    await act(() => navigation.goBack());
    expect(showAlert).toHaveBeenCalledTimes(1);
    expect(showAlert).toHaveBeenCalledWith('Cancel account creation?', expect.anything(), expect.anything());
    await response('Stay');
    expect(names()).toEqual(['Landing', 'Next', 'Guarded']);

    await act(() => navigation.goBack());
    await response('Leave');
    // Next is gone as well, not just the guarded step.
    expect(names()).toEqual(['Landing']);
  });

  test('a step with nothing to lose is left without asking', async () => {
    await open('Unguarded');
    await act(() => navigation.goBack());
    expect(names()).toEqual(['Landing']);
    expect(showAlert).not.toHaveBeenCalled();
  });

  test("the app's own navigation needs no confirmation", async () => {
    await open('Guarded');
    // A replace moves on rather than back, so the guard lets it through.
    await act(() => navigation.dispatch(StackActions.replace('Next')));
    expect(names()).toEqual(['Landing', 'Next']);
    expect(showAlert).not.toHaveBeenCalled();
  });
});

describe('polling on a step', () => {
  test('the delay runs from the end of the previous check, even a failed one', async () => {
    // Only the first check fails; later ones take 2000 ms and return the answer.
    check.mockRejectedValueOnce(new Error('offline'));
    check.mockImplementation(() => new Promise(resolve => setTimeout(resolve, 2000, 'answer')));
    await open('Polling');
    await pass(999);
    expect(check).not.toHaveBeenCalled();
    await pass(1);
    expect(onFailure).toHaveBeenCalledTimes(1);
    // The failure came at 1000 ms, so the second check runs from 4000 to 6000 and the third is due
    // at 9000. This stops at 8999. Counted from the start of the second check, the third would
    // already have begun at 7000.
    await pass(3000 + 2000 + 2999);
    expect(check).toHaveBeenCalledTimes(2);
    expect(onResult).toHaveBeenCalledWith('answer');
    await pass(1);
    expect(check).toHaveBeenCalledTimes(3);
  });

  test('a check that ends after the screen was left changes nothing', async () => {
    check.mockImplementation(() => new Promise(resolve => setTimeout(resolve, 2000)));
    await open('Polling');
    await pass(1000);
    // The check began at 1000 ms and would end at 3000, so it is still running when the screen
    // loses focus.
    await act(() => navigation.dispatch(StackActions.push('Next')));
    // Long enough for several more rounds, so a single call shows that polling has stopped too.
    await pass(20_000);
    expect(check).toHaveBeenCalledTimes(1);
    expect(onResult).not.toHaveBeenCalled();
  });
});
