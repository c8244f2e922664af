/*
 * Tests the pure functions behind the registration step: the view for each situation, and the text
 * for prices and inviters.
 */
import { chooseRegistrationView, formatPrice, inviterHandle } from './registrationView';

/**
 * Leads to 'purchase' as it stands, so each row below lists only what differs. An inviter doesn't
 * spare an account that must pay, and a timeout no longer matters once the store is known.
 */
const paying = {
  needsRegistrationPayment: true,
  hasInviter: false,
  isStoreKnown: true,
  hasStoreTimedOut: false,
  hasOffering: true,
  isPurchasingEnabled: true,
};

test.each([
  ['purchase', {}],
  ['free', { needsRegistrationPayment: false }],
  ['invitation', { needsRegistrationPayment: false, hasInviter: true }],
  ['purchase', { hasInviter: true }],
  ['waiting', { isStoreKnown: false }],
  ['unavailable', { isStoreKnown: false, hasStoreTimedOut: true }],
  ['purchase', { hasStoreTimedOut: true }],
  ['unavailable', { hasOffering: false }],
  ['unavailable', { isPurchasingEnabled: false }],
])('%s for %j', (view, situation) => {
  expect(chooseRegistrationView({ ...paying, ...situation })).toBe(view);
});

test('formats prices and inviter names', () => {
  expect([500, 250, 299].map(formatPrice)).toEqual(['$5', '$2.5', '$2.99']);
  expect(
    [{ username: 'wren', displayName: 'Wren' }, { displayName: 'Wren' }, {}].map(user =>
      inviterHandle({ zun: 7, ...user }),
    ),
  ).toEqual(['@wren', 'Wren', 'User 7']);
});
