/*
 * Checks who gets products and how their names follow from the sorted ids, with account 1 as the
 * only allowed one.
 */
import { getAdvancedSignerProducts } from './advancedSigners';

jest.mock('@/settings', () => ({
  ...jest.requireActual('@/settings'),
  advancedSignerAccounts: new Set([1]),
}));

test('allowed accounts get the products in id order, with names for fifteen tiers', () => {
  expect(getAdvancedSignerProducts({ zun: 2, skus: ['a'] })).toBeUndefined();
  expect(getAdvancedSignerProducts({ zun: 1, skus: [] })).toBeUndefined();
  // The repeated 'a' takes the first two indexes and keeps the later name, so 'b' is named after
  // index 2.
  expect(getAdvancedSignerProducts({ zun: 1, skus: ['b', 'a', 'a'] })).toEqual([
    { productId: 'a', productName: 'Tier 2 Signer' },
    { productId: 'b', productName: 'Tier 3 Signer' },
  ]);
  // Of sixteen ids, 'o' at index 14 gets the last name and 'p' at index 15 gets none.
  expect(getAdvancedSignerProducts({ zun: 1, skus: [...'abcdefghijklmnop'] })?.slice(-2)).toEqual([
    { productId: 'o', productName: 'Tier 15 Signer' },
    { productId: 'p' },
  ]);
});
