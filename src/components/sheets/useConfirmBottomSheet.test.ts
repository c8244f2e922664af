/*
 * Presses the hook's buttons directly, with no sheet mounted, and records which callbacks ran.
 */
import { renderHook } from '@testing-library/react-native';
import { useConfirmBottomSheet } from './useConfirmBottomSheet';

test('only the first press of each opening counts', async () => {
  const answers: string[] = [];
  const { result } = await renderHook(() =>
    useConfirmBottomSheet({ onConfirm: () => answers.push('yes'), onCancel: () => answers.push('no') }),
  );
  const { open, props } = result.current;
  // Opening again accepts a new answer, so the second and the last confirm are ignored.
  for (const step of [open, props.onConfirm, props.onConfirm, open, props.onCancel, props.onConfirm]) step();
  expect(answers).toEqual(['yes', 'no']);
});
