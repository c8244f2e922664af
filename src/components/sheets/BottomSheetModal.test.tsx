import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { createRef, useEffect } from 'react';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { endAnimations, swipeAway } from '@/testing/fakeSheet';
import { createStateContext } from '@/utilities/createStateContext';
import { AutoDisplayingBottomSheetModal } from './AutoDisplayingBottomSheetModal';
import { BottomSheetHost, useSheetRoom } from './BottomSheetHost';
import { BottomSheetModal, type BottomSheetModalMethods } from './BottomSheetModal';
import { useCloseSheets } from './useCloseSheets';

jest.mock('./Sheet', () => jest.requireActual('@/testing/fakeSheet'));

const createSheet = () => ({ ref: createRef<BottomSheetModalMethods>(), onDismiss: jest.fn() });

describe('a sheet', () => {
  const setUp = async () => {
    const [first, second] = [createSheet(), createSheet()];
    const draw = (withFirst = true) => (
      <BottomSheetHost>
        {withFirst && (
          <BottomSheetModal name="first" {...first}>
            <Text>First</Text>
          </BottomSheetModal>
        )}
        <BottomSheetModal name="second" {...second}>
          <Text>Second</Text>
        </BottomSheetModal>
      </BottomSheetHost>
    );
    const view = await render(draw());
    await act(() => first.ref.current?.present());
    return { first, second, unmountFirst: () => view.rerender(draw(false)) };
  };

  test.each([
    ['by code', (first: ReturnType<typeof createSheet>) => act(() => first.ref.current?.close())],
    ['by a swipe', () => swipeAway()],
  ])('closed %s notifies its owner once, after it has gone', async (_way, leave) => {
    const { first } = await setUp();
    await leave(first);
    expect(first.onDismiss).not.toHaveBeenCalled();
    await endAnimations();
    await endAnimations();
    expect(first.onDismiss).toHaveBeenCalledTimes(1);
    expect(screen.queryByText('First')).toBeNull();
  });

  test('whose owner unmounts animates out and notifies once', async () => {
    const { first, unmountFirst } = await setUp();
    await unmountFirst();
    expect(screen.getByText('First')).toBeTruthy();
    await endAnimations();
    expect(screen.queryByText('First')).toBeNull();
    expect(first.onDismiss).toHaveBeenCalledTimes(1);
  });

  test('opened while another is closing ends up open', async () => {
    const { first, second } = await setUp();
    await act(() => {
      first.ref.current?.close();
      second.ref.current?.present();
    });
    await endAnimations();
    expect(screen.queryByText('First')).toBeNull();
    expect(screen.getByText('Second')).toBeTruthy();
    expect(second.onDismiss).not.toHaveBeenCalled();
  });

  test.each([
    ['closed by code', (first: ReturnType<typeof createSheet>) => act(() => first.ref.current?.close())],
    ['swiped away', () => swipeAway()],
  ])('presented again while it is %s ends up open, and is not dismissed', async (_way, leave) => {
    const { first } = await setUp();
    await leave(first);
    await act(() => first.ref.current?.present());
    await endAnimations();
    expect(screen.getByText('First')).toBeTruthy();
    expect(first.onDismiss).not.toHaveBeenCalled();
  });

  test('dismissed as soon as it is presented does not stay open', async () => {
    const { second } = await setUp();
    await act(() => {
      second.ref.current?.present();
      second.ref.current?.close();
    });
    await endAnimations();
    expect(screen.queryByText('Second')).toBeNull();
    expect(second.onDismiss).toHaveBeenCalledTimes(1);
  });
});

test('an auto-displaying sheet replaces the open ones', async () => {
  const onDismiss = jest.fn();
  const draw = (names: string[]) => (
    <BottomSheetHost>
      {names.map(name => (
        <AutoDisplayingBottomSheetModal key={name} name={name} onDismiss={() => onDismiss(name)}>
          <Text>{name}</Text>
        </AutoDisplayingBottomSheetModal>
      ))}
    </BottomSheetHost>
  );
  const { rerender } = await render(draw(['first']));
  await rerender(draw(['first', 'second']));
  await endAnimations();
  expect(onDismiss.mock.calls).toEqual([['first']]);
  expect(screen.getByText('second')).toBeTruthy();
});

const Room = () => {
  const { height, topInset } = useSheetRoom();
  return <Text>{`${height} high, ${topInset} stay free`}</Text>;
};

test('a sheet in a modal screen has the height of that screen, not of the window', async () => {
  await render(
    <SafeAreaInsetsContext value={{ top: 20, bottom: 0, left: 0, right: 0 }}>
      <BottomSheetHost isInModalScreen topInset={52}>
        <Text>Behind</Text>
        <AutoDisplayingBottomSheetModal name="sheet">
          <Room />
        </AutoDisplayingBottomSheetModal>
      </BottomSheetHost>
    </SafeAreaInsetsContext>,
  );
  const behind = screen.getByText('Behind', { includeHiddenElements: true });
  if (!behind.parent) throw new Error('The host renders no view');
  await fireEvent(behind.parent, 'layout', { nativeEvent: { layout: { height: 500 } } });
  expect(screen.getByText('500 high, 52 stay free')).toBeTruthy();
});

const [PlaceProvider, usePlace] = createStateContext(({ place }: { place: string }) => place, 'nowhere');

const Mounted = ({ onMount, text }: { onMount: () => void; text: string }) => {
  useEffect(onMount, [onMount]);
  return <Text>{text}</Text>;
};

const Place = () => {
  const closeSheets = useCloseSheets();
  return <Text onPress={closeSheets}>In {usePlace()}</Text>;
};

test('an open sheet keeps its content while more of the app loads', async () => {
  const onMount = jest.fn();
  const sheet = createSheet();
  const draw = (text: string) => (
    <BottomSheetHost>
      <BottomSheetModal name="sheet" {...sheet}>
        <Mounted onMount={onMount} text={text} />
      </BottomSheetModal>
    </BottomSheetHost>
  );
  const { rerender } = await render(draw('before'));
  await act(() => sheet.ref.current?.present());
  createStateContext(() => 'loaded later', '');
  await rerender(draw('after'));
  expect(screen.getByText('after')).toBeTruthy();
  expect(onMount).toHaveBeenCalledTimes(1);
});

test("a sheet's content gets its owner's contexts", async () => {
  const sheet = createSheet();
  await render(
    <BottomSheetHost>
      <PlaceProvider place="a screen">
        <BottomSheetModal name="sheet" {...sheet}>
          <Place />
        </BottomSheetModal>
      </PlaceProvider>
    </BottomSheetHost>,
  );
  await act(() => sheet.ref.current?.present());
  await userEvent.press(screen.getByText('In a screen'));
  await endAnimations();
  expect(sheet.onDismiss).toHaveBeenCalledTimes(1);
});
