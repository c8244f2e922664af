import { fireEvent, render, screen } from '@testing-library/react-native';
import { Pressable } from 'react-native';
import { Button } from './Button';
import { ButtonV2 } from './ButtonV2';

test.each<[string, { loading?: boolean; disabled?: boolean; explains?: boolean }, string[]]>([
  ['enabled', {}, ['press']],
  ['loading', { loading: true }, []],
  ['disabled', { disabled: true }, []],
  ['disabled with an explanation', { disabled: true, explains: true }, ['explanation']],
])('a press on a button that is %s stays in the button', async (_, { explains, ...properties }, expected) => {
  for (const AnyButton of [Button, ButtonV2]) {
    const calls: string[] = [];
    const { unmount } = await render(
      <Pressable onPress={() => calls.push('row')}>
        <AnyButton
          title="Follow"
          onPress={() => calls.push('press')}
          onDisabledPress={explains ? () => calls.push('explanation') : undefined}
          {...properties}
        />
      </Pressable>,
    );
    await fireEvent.press(screen.getByLabelText('Follow'));
    expect(calls).toEqual(expected);
    await unmount();
  }
});
