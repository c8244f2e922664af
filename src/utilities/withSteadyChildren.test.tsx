/*
 * Records each render of a wrapper nested in itself, to show that new children reach the screen
 * without rendering the wrapper again.
 */
import { render, screen } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Text, View } from 'react-native';
import { withSteadyChildren } from './withSteadyChildren';

test('new children show through nested wrappers, which re-render only for their other props', async () => {
  const rendered: string[] = [];
  const Wrapper = withSteadyChildren(({ name, children }: PropsWithChildren<{ name: string }>) => {
    rendered.push(name);
    return <View>{children}</View>;
  });
  const tree = (innerName: string, text: string) => (
    <Wrapper name="outer">
      <Wrapper name={innerName}>
        <Text>{text}</Text>
      </Wrapper>
    </Wrapper>
  );

  await render(tree('inner', 'one'));
  await screen.rerender(tree('inner', 'two'));
  expect(screen.getByText('two')).toBeTruthy();
  await screen.rerender(tree('renamed', 'two'));
  // The first render adds 'outer' and 'inner', the new text adds nothing, and the new name renders
  // only the inner wrapper, as the outer one's own props are unchanged.
  expect(rendered).toEqual(['outer', 'inner', 'renamed']);
});
