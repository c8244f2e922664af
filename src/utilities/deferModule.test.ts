/*
 * Follows one deferred module from a failed import through a retry to the loaded state, which a
 * second hook then shares.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { deferModule, useDeferredModule } from './deferModule';

test('a failed download can be retried, and later readers get the module at once', async () => {
  const offline = new Error('Offline');
  const importModule = jest.fn().mockRejectedValueOnce(offline).mockResolvedValue({ name: 'screens' });
  const deferred = deferModule(importModule);

  const { result } = await renderHook(() => useDeferredModule(deferred));
  await waitFor(() => expect(result.current.error).toBe(offline));
  await act(() => result.current.retry());
  await waitFor(() => expect(result.current.module).toEqual({ name: 'screens' }));

  // Collects the module of each render. A single entry shows that it was there on the first one;
  // loading in an effect would have put an `undefined` before it.
  const renders: unknown[] = [];
  await renderHook(() => renders.push(useDeferredModule(deferred).module));
  expect(renders).toEqual([{ name: 'screens' }]);
  expect(importModule).toHaveBeenCalledTimes(2);
});
