/*
 * Puts three questions to the hook, each overtaking the one before, and lists how they end, so
 * that a missing or doubled outcome shows in the final array.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useConfirmation } from './useConfirmation';

test('each question has one outcome, however its sheet ends', async () => {
  const outcomes: string[] = [];
  let endWrite = () => {};
  const write = new Promise<void>(resolve => {
    endWrite = resolve;
  });
  const { result, unmount } = await renderHook(() => useConfirmation<string>());
  const ask = async (name: string) => {
    const onConfirm = () => write.then(() => void outcomes.push(`${name} confirmed`));
    await act(async () =>
      result.current.ask(name, { onConfirm, onDecline: () => outcomes.push(`${name} declined`) }),
    );
    return result.current.confirmation!;
  };

  const replaced = await ask('replaced');
  const swiped = await ask('swiped during the write');
  await act(async () => {
    // A replaced sheet reports its dismissal late.
    replaced.dismiss();
    await replaced.confirm();
  });
  expect(result.current.confirmation).toBe(swiped);

  await act(async () => {
    // The second confirmation and the dismissal come while the write is pending, and add no
    // outcome of their own.
    void swiped.confirm();
    void swiped.confirm();
    swiped.dismiss();
  });
  const abandoned = await ask('abandoned');
  await act(async () => endWrite());
  // The write that just ended belongs to an older question, so it must leave the newer one on
  // screen.
  expect(result.current.confirmation).toBe(abandoned);

  await unmount();
  expect(outcomes).toEqual(['replaced declined', 'swiped during the write confirmed', 'abandoned declined']);
});
