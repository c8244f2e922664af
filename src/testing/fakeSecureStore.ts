/** An in-memory secure store: `jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'))`. */
export const secureItems = new Map<string, string>();

/**
 * A missing key reads as null, not as the map's undefined. Clearing `secureItems` doesn't reset
 * the mocks' recorded calls.
 */
export const secureStore = {
  getItem: jest.fn(async (key: string) => secureItems.get(key) ?? null),
  setItem: jest.fn(async (key: string, text: string) => void secureItems.set(key, text)),
  removeItem: jest.fn(async (key: string) => void secureItems.delete(key)),
};
