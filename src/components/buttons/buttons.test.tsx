import { fireEvent, render, screen } from '@testing-library/react-native';
import { Pressable } from 'react-native';
import { Button } from './Button';
import { ButtonV2 } from './ButtonV2';
import { Press } from './Press';

test.each<[string, { loading?: boolean; disabled?: boolean; explains?: boolean }, string[]]>([
  ['enabled', {}, ['press']],
  ['loading', { loading: true }, []],
  ['disabled', { disabled: true }, []],
  ['disabled with an explanation', { disabled: true, explains: true }, ['explanation']],
])(
  'a press on a button that is %s does not reach its parent',
  async (_, { explains, ...props }, expected) => {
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
    expect(screen.getByLabelText('Row').props.hitSlop?.top ?? 0).toBe(margin);
  },
);
