/*
 * Renders the real button components and checks what a press reaches, how far the touch target
 * extends and when a guarded button starts to accept presses. The last test replaces the timers,
 * because the guard opens by timeout.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Pressable } from 'react-native';
import { Button } from './Button';
import { ButtonV2 } from './ButtonV2';
import { GuardedButton } from './GuardedButton';
import { Press } from './Press';
import { restTime } from './tapGuard';

test.each<[string, { loading?: boolean; disabled?: boolean; explains?: boolean }, string[]]>([
  ['enabled', {}, ['press']],
  ['loading', { loading: true }, []],
  ['disabled', { disabled: true }, []],
  ['disabled with an explanation', { disabled: true, explains: true }, ['explanation']],
])(
  'a press on a button that is %s does not reach its parent',
  async (_, { explains, ...props }, expected) => {
    // Both button versions have to behave alike, so each case runs on both.
    for (const AnyButton of [Button, ButtonV2]) {
      const calls: string[] = [];
      const { unmount } = await render(
        <Pressable onPress={() => calls.push('row')}>
          <AnyButton
            title="Follow"
            onPress={() => calls.push('press')}
            onDisabledPress={explains ? () => calls.push('explanation') : undefined}
            {...props}
          />
        </Pressable>,
      );
      // The event looks for a handler up the tree. A button that merely dropped its own handler
      // would let 'row' into `calls`, so the empty lists also prove that the press was stopped.
      await fireEvent.press(screen.getByLabelText('Follow'));
      expect(calls).toEqual(expected);
      await unmount();
    }
  },
);

test.each([
  ['low', { height: 30 }, 7],
  ['high', { height: 46 }, 0],
  ['growing', { minHeight: 44 }, 0],
])(
  'a %s element has a large enough touch target that does not overlap the next row',
  async (_, style, margin) => {
    await render(<Press accessibilityLabel="Row" style={[style]} />);
    // An element without `hitSlop` counts as 0. For a height of 30, 7 on either side makes 44.
    expect(screen.getByLabelText('Row').props.hitSlop?.top ?? 0).toBe(margin);
  },
);

test('a guarded button is announced as disabled, and ignores presses, until it has been at rest', async () => {
  // Must come before the render, which starts the guard's timer.
  jest.useFakeTimers();
  const pay = jest.fn();
  await render(<GuardedButton title="Pay" onPress={pay} />);
  // The query is itself a check: it throws unless the button is announced as disabled.
  await fireEvent.press(screen.getByRole('button', { name: 'Pay', disabled: true }));
  expect(pay).not.toHaveBeenCalled();
  await act(async () => jest.advanceTimersByTime(restTime));
  await fireEvent.press(screen.getByRole('button', { name: 'Pay', disabled: false }));
  expect(pay).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
