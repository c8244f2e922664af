import { render } from '@testing-library/react-native';
import { disownLeftovers } from '@/storage/leftovers';
import { useMarkWebViewCacheDirty, WebViewCacheWiperProvider } from './WebViewCacheWiper';

const mockClear = jest.fn();

jest.mock('@/errors/trackError');
jest.mock('@/platform/WebViewCache', () => ({
  WebViewCache: ({ onReady }: { onReady: (clear: () => void) => void }) => {
    require('react').useEffect(() => onReady(mockClear), []);
    return null;
  },
}));

const MiniApp = () => {
  useMarkWebViewCacheDirty();
  return null;
};

/** Starts the app, and returns how often the cache was cleared before it quit. */
const run = async ({ opensMiniApp = false } = {}) => {
  mockClear.mockClear();
  const app = await render(
    <WebViewCacheWiperProvider>{opensMiniApp && <MiniApp />}</WebViewCacheWiperProvider>,
  );
  await app.unmount();
  return mockClear.mock.calls.length;
};

test('what mini apps left is wiped after a sign-out, wherever that ended, until a wipe has worked', async () => {
  disownLeftovers();
  expect(await run({ opensMiniApp: true })).toBe(0);
  expect(await run()).toBe(0);
  disownLeftovers();
  mockClear.mockImplementationOnce(() => {
    throw new Error('Busy');
  });
  expect(await run()).toBe(1);
  expect(await run()).toBe(1);
  expect(await run()).toBe(0);
});
