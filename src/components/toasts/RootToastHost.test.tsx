import { act, render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { RootToastHost } from './RootToastHost';
import type { ToastController } from './toastList';
import { useRootToast } from './useRootToast';

jest.mock('react-native-screens', () => ({ FullWindowOverlay: 'FullWindowOverlay' }));
// Nothing has a place here.
jest.mock('./ToastColumn', () => ({ ToastColumn: 'View' }));

let toast: ToastController;
const Screen = () => {
  const controller = useRootToast();
  toast = controller;
  return null;
};

test.each([
  ['ios', true],
  ['android', false],
] as const)('on %s, a toast needs an overlay to show above a modal screen: %s', async (system, isNeeded) => {
  jest.replaceProperty(Platform, 'OS', system);
  const overlays = () => screen.container.queryAll(({ type }) => type === 'FullWindowOverlay').length;
  await render(
    <GestureHandlerRootView>
      <RootToastHost>
        <Screen />
      </RootToastHost>
    </GestureHandlerRootView>,
  );
  expect(overlays()).toBe(0);
  await act(async () => void toast.show('Failed'));
  screen.getByText('Failed');
  expect(overlays()).toBe(isNeeded ? 1 : 0);
  jest.restoreAllMocks();
});
