import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { createGestureController } from 'react-native-gesture-handler/jest-utils';
import { SwipeToConfirm } from './SwipeToConfirm';
import { restTime } from './tapGuard';

const onConfirmed = jest.fn();

const draw = (props: { autoReset?: boolean; disabled?: boolean } = {}) => (
  <GestureHandlerRootView>
    <SwipeToConfirm title="Slide to pay" onConfirmed={onConfirmed} {...props} />
  </GestureHandlerRootView>
);

const start = async (props?: Parameters<typeof draw>[0], wait = restTime) => {
  onConfirmed.mockClear();
  await render(draw(props));
  // The thumb takes 62 points of the track, so that it travels 100.
  await fireEvent(screen.getByRole('button'), 'layout', { nativeEvent: { layout: { width: 162 } } });
  await act(() => jest.advanceTimersByTime(wait));
};

type Slide = { x?: number; end?: 'end' | 'cancel'; meanwhile?: () => Promise<unknown> };

const slideTo = async (translationX: number, { x = 0, end = 'end', meanwhile }: Slide = {}) => {
  const thumb = createGestureController('SwipeToConfirm');
  await act(async () => {
    thumb.begin({ x });
    thumb.activate();
    thumb.update({ translationX });
  });
  await meanwhile?.();
  await act(async () => {
    thumb.update({ translationX });
    thumb[end]({ translationX });
  });
  await act(() => jest.advanceTimersByTime(1500));
};

beforeAll(() => jest.useFakeTimers());
afterAll(() => jest.useRealTimers());

test('confirms from 65% of the track, and again after the thumb resets', async () => {
  await start();
  await slideTo(64);
  await slideTo(90, { end: 'cancel' });
  await slideTo(100, { x: 60 });
  expect(onConfirmed).not.toHaveBeenCalled();
  await slideTo(66);
  expect(onConfirmed).toHaveBeenCalledTimes(1);
  await slideTo(100);
  expect(onConfirmed).toHaveBeenCalledTimes(2);
});

test('confirms once when the thumb stays at the end', async () => {
  await start({ autoReset: false });
  await slideTo(100);
  await slideTo(100);
  await fireEvent(screen.getByRole('button'), 'accessibilityTap');
  expect(onConfirmed).toHaveBeenCalledTimes(1);
});

test.each([
  ['begins', true],
  ['ends', false],
])('does not confirm a swipe that %s while disabled', async (_, disabled) => {
  await start({ disabled });
  await slideTo(100, { meanwhile: () => screen.rerender(draw({ disabled: !disabled })) });
  expect(onConfirmed).not.toHaveBeenCalled();
});

test('confirms nothing as soon as it appears', async () => {
  const activate = async () => {
    await fireEvent(screen.getByRole('button'), 'accessibilityTap');
    await act(() => jest.advanceTimersByTime(1500));
  };
  await start({}, restTime - 1);
  expect(screen.getByRole('button')).toBeDisabled();
  await activate();
  expect(onConfirmed).not.toHaveBeenCalled();
  expect(screen.getByRole('button')).toBeEnabled();
  await activate();
  expect(onConfirmed).toHaveBeenCalledTimes(1);
});
