import { render } from '@testing-library/react-native';
import { useMarkWebViewCacheDirty, WebViewCacheWiperProvider } from './WebViewCacheWiper';

const mockListeners = new Set<() => Promise<unknown>>();
const mockWallet = {
  addOnSignOutListener: (listener: () => Promise<unknown>) => {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
};
const mockClear = jest.fn();

jest.mock('@/account/Wallet', () => ({ useWallet: () => mockWallet }));
jest.mock('@/errors/trackError');
jest.mock('@/platform/WebViewCache', () => ({
  WebViewCache: ({ ref }: { ref: { current: unknown } }) => {
    ref.current = { clear: mockClear };
    return null;
  },
}));

const MiniApp = () => {
  useMarkWebViewCacheDirty();
  return null;
};

/** Starts the app, and returns how often the cache was cleared before it quit. */
const run = async ({ opensMiniApp = false, signsOut = true }) => {
  mockClear.mockClear();
  const app = await render(
    <WebViewCacheWiperProvider>{opensMiniApp && <MiniApp />}</WebViewCacheWiperProvider>,
  );
  if (signsOut) for (const listener of mockListeners) await listener();
  await app.unmount();
  return mockClear.mock.calls.length;
};

test('a sign-out wipes what a mini app left in an earlier run, until a wipe has worked', async () => {
  expect(await run({})).toBe(0);
  expect(await run({ opensMiniApp: true, signsOut: false })).toBe(0);
  mockClear.mockImplementationOnce(() => {
    throw new Error('Busy');
  });
  expect(await run({})).toBe(1);
  expect(await run({})).toBe(1);
  expect(await run({})).toBe(0);
});
