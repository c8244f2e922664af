import { render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { setErrorReporter } from '@/errors/trackError';
import { useRowBoundaries } from './useRowBoundaries';

type Note = { id: string; text: string };

const onMount = jest.fn();

const NoteRow = ({ text }: Note) => {
  useEffect(() => void onMount(), []);
  return <Text>{text.toUpperCase()}</Text>;
};

/** One cell of a recycling list. */
const Cell = ({ item }: { item: unknown }) =>
  useRowBoundaries<Note>({
    renderItem: ({ item: { id, text } }) => <NoteRow id={id} text={text} />,
    keyExtractor: ({ id }) => id,
  }).renderItem({ item: item as Note, index: 0, target: 'Cell' });

test('a cell is recycled without remounting, hides each malformed item, and recovers for the next', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const report = jest.fn();
  setErrorReporter(report);

  const { rerender } = await render(<Cell item={{ id: 'a', text: 'a' }} />);
  await rerender(<Cell item={{ id: 'b', text: 'b' }} />);
  screen.getByText('B');
  expect(onMount).toHaveBeenCalledTimes(1);

  for (const item of [{ id: 'c', text: null }, { id: 'c', text: null }, null]) {
    await rerender(<Cell item={item} />);
    expect(screen.queryByText(/./)).toBeNull();
  }
  expect(report.mock.calls.map(([{ attributes }]) => attributes.rowKey)).toEqual(['c', 'malformed-0']);

  await rerender(<Cell item={{ id: 'd', text: 'd' }} />);
  screen.getByText('D');
});
