/*
 * Counts the calls of a fake probe under fake timers to show when a cached answer is reused and
 * when a new connection discards it.
 */
import { type ConnectionStatus, createConnectionCheck } from './checkConnection';

test('the backend is probed at most every ten seconds, and again when the connection changes', async () => {
  jest.useFakeTimers();
  const probe = jest.fn(async (): Promise<ConnectionStatus> => 'GOOD_CONNECTION');
  const { check, report } = createConnectionCheck(probe);
  const wifi = { isDeviceConnected: true, connectionType: 'wifi' };
  await Promise.all([check(), check()]);
  // The first report only fills in the unknown type, so the cached answer survives it.
  report(wifi);
  report(wifi);
  jest.advanceTimersByTime(10_000);
  await check();
  expect(probe).toHaveBeenCalledTimes(1);
  jest.advanceTimersByTime(1);
  await check();
  expect(probe).toHaveBeenCalledTimes(2);

  report({ isDeviceConnected: false, connectionType: 'none' });
  expect(await check()).toBe('OFFLINE');
  report({ isDeviceConnected: true, connectionType: 'cellular' });
  await check();
  report(wifi);
  await check();
  // The offline check adds no probe; cellular and the return to wifi add one each.
  expect(probe).toHaveBeenCalledTimes(4);
  jest.useRealTimers();
});
