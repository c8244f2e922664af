/*
 * Takes a prompt through a snap and a swipe on a fake sheet, then checks which sheet actions
 * reached monitoring, and in what order.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { monitoring } from '@/platform/monitoring';
import { endAnimations, snapTo, swipeAway } from '@/testing/fakeSheet';
import { Prompt } from './Prompt';

jest.mock('@/components/sheets/Sheet', () => jest.requireActual('@/testing/fakeSheet'));

test('reports sheet changes and a single dismissal to monitoring', async () => {
  const addAction = jest.spyOn(monitoring, 'addAction');
  await render(
    <Prompt storageKey="tip" shouldPresent={() => true} snapPoints={['40%', '80%']}>
      <Text>A tip</Text>
    </Prompt>,
  );
  await screen.findByText('A tip');
  await snapTo(1);
  await swipeAway();
  await endAnimations();

  // The filter leaves out `prompt_open` and `prompt_close`, which the prompt also reports.
  // Comparing the whole list makes a second dismissal fail the test.
  expect(addAction.mock.calls.filter(([name]) => name.startsWith('bottom sheet'))).toEqual([
    ['bottom sheet change', { name: 'tip', index: 1 }],
    ['bottom sheet dismiss', { name: 'tip' }],
  ]);
});
