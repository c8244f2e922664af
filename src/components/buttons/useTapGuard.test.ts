import { renderHook } from '@testing-library/react-native';
import { tapGuard } from './tapGuard';
import { useGuardedRise } from './useTapGuard';

test.each([
  ['the first fee', [undefined, 10], false, 0],
  ['a first fee that comes late', [undefined, 10], true, 1],
  ['what blocks add', [10, 10.5, 11, 10.2], false, 0],
  ['a notable rise', [10, 10.5, 12], false, 1],
])('%s', async (_, fees, isOpen, restarts) => {
  jest.spyOn(tapGuard, 'accepts').mockReturnValue(isOpen);
  const restart = jest.spyOn(tapGuard, 'restart');
  restart.mockClear();
  const { rerender } = await renderHook<void, { fee?: number }>(({ fee }) => useGuardedRise(fee), {
    initialProps: {},
  });
  for (const fee of fees) await rerender({ fee });
  expect(restart).toHaveBeenCalledTimes(restarts);
});
