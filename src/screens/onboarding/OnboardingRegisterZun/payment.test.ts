/*
 * Tests the way from a press on the pay button to the registration, and the choice of view, with
 * the store, the wallet, the server's check and the toast mocked. mockPurchases holds the store's
 * state: a test presses, then reports an outcome by changing that object and rendering again,
 * which is how usePayAndRegister learns of it. The flag of a paid registration goes through the
 * storage module, which is not mocked here, so beforeEach deletes it for both addresses.
 */
import { act, renderHook } from '@testing-library/react-native';
import { VellomireApiError } from '@/api/client/apiErrors';
import { paidRegistrationKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import type { ZunRegistration } from './useOnboardingRegisterZun';
import { usePayAndRegister } from './usePayAndRegister';
import { useRegistrationView } from './useRegistrationView';

/**
 * Jest moves the jest.mock calls above the rest of the file, and lets their factories use outside
 * variables only if the names start with "mock".
 */
const mockPurchases = {
  purchase: jest.fn(async () => {}),
  resetPurchaseState: jest.fn(),
  requestedPurchaseSucceeded: false,
  requestedPurchaseFailed: false,
  requestedPurchaseUnconfirmed: false,
  isInitialized: true,
  inAppPurchasingIsEnabled: true,
};
let mockAddress = '0xA';
const mockSimulate = jest.fn();
const mockShow = jest.fn();

// The spread gives each render a snapshot of the flags, so a change to mockPurchases goes
// unnoticed until the next render.
jest.mock('@/account/InAppPurchases', () => ({ useInAppPurchases: () => ({ ...mockPurchases }) }));
// mockAddress is read at each call, so a test switches accounts by assigning it.
jest.mock('@/account/Wallet', () => ({
  useWallet: () => ({ address: mockAddress, getAddress: () => mockAddress }),
}));
jest.mock('@/api/onboarding/registration', () => ({ useSimulateRegisterZun: () => mockSimulate }));
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => ({ show: mockShow }) }));
jest.mock('@/routing/useOnFocus', () => ({ useOnFocus: () => {} }));

/**
 * Has just the two functions that usePayAndRegister takes from a registration, hence the cast
 * below.
 */
const registration = {
  startZunRegistration: jest.fn(async () => {}),
  awaitZunRegistration: jest.fn(async () => {}),
};

/**
 * Plays one visit to the step. The returned functions read result.current when called, because a
 * copy taken here would keep the first render's state.
 */
const open = async () => {
  const { result, rerender } = await renderHook(() =>
    usePayAndRegister({
      offering: { productId: 'register', price: 500, localizedPrice: '5,00 €' } as never,
      registration: registration as unknown as ZunRegistration,
    }),
  );
  return {
    press: () => act(async () => result.current.payAndRegister()),
    isConfirming: () => result.current.isConfirming,
    // The hook's effect runs only if one of the three outcome flags differs from the previous
    // render.
    report: async (outcome: Partial<typeof mockPurchases>) => {
      Object.assign(mockPurchases, outcome);
      await rerender(undefined);
    },
  };
};

beforeEach(() => {
  // Forgets recorded calls only. The address, the stored flags and the store's state would carry
  // over to the next test, so they are reset by hand.
  jest.clearAllMocks();
  mockAddress = '0xA';
  for (const address of ['0xA', '0xB']) storage.delete(paidRegistrationKey(address));
  Object.assign(mockPurchases, {
    requestedPurchaseSucceeded: false,
    requestedPurchaseFailed: false,
    requestedPurchaseUnconfirmed: false,
  });
});

test('registration starts once paid, and an account that has paid is not asked to pay again', async () => {
  const account = {
    needsRegistrationPayment: true,
    hasValidPaidInvite: false,
    validPaidInviterZun: undefined,
    registering: false,
  };
  const showView = async () => {
    const { result } = await renderHook(() => useRegistrationView(account, true));
    return result.current.view;
  };
  const purchase = await open();
  await purchase.press();
  // A press alone doesn't count as paid: the view still offers the purchase.
  expect(await showView()).toBe('purchase');
  await purchase.report({ requestedPurchaseSucceeded: true });
  expect(registration.startZunRegistration).toHaveBeenCalledTimes(1);
  // usePayAndRegister reads this flag but doesn't set it, so the test does.
  await act(() => storage.set(paidRegistrationKey('0xA'), true));
  expect(await showView()).toBe('free');
  // The key contains the address, so the first account's payment doesn't cover the second.
  mockAddress = '0xB';
  expect(await showView()).toBe('purchase');
  // Another account's payment doesn't replace the first.
  await act(() => storage.set(paidRegistrationKey('0xB'), true));
  mockAddress = '0xA';
  expect(await showView()).toBe('free');
});

// The success is there before the hook mounts. Nothing was pressed, so the payment isn't busy and
// followOutcome returns before it looks at the flags.
test('the outcome of a purchase that was started elsewhere is ignored', async () => {
  mockPurchases.requestedPurchaseSucceeded = true;
  await open();
  expect(registration.startZunRegistration).not.toHaveBeenCalled();
});

const registered = { errors: [{ message: 'Registered', reason: 'zun_already_registered' }] };
const wouldFail = { errors: [{ message: 'Would fail', reason: 'unknown' }] };

// Three answers to the check before a purchase. 'zun_already_registered' waits for that
// registration (0 purchases, 1 wait). An error without a status or body leaves the matter open, so
// the press stops (0 and 0). Any other refusal here means the account doesn't exist yet, so it is
// bought (1 and 0).
test.each([
  ['is registered already', { status: 400, responseData: registered }, { purchases: 0, waits: 1 }],
  ['may be registered, as nobody says', {}, { purchases: 0, waits: 0 }],
  ['is not registered', { status: 400, responseData: wouldFail }, { purchases: 1, waits: 0 }],
])('whether an account that %s buys its registration', async (_, response, { purchases, waits }) => {
  mockSimulate.mockRejectedValueOnce(
    new VellomireApiError({ endpointName: 'simulateRegisterZun', ...response }),
  );
  await (await open()).press();
  expect(mockPurchases.purchase).toHaveBeenCalledTimes(purchases);
  expect(registration.awaitZunRegistration).toHaveBeenCalledTimes(waits);
});

test('a payment that ends while the next press is being checked is not charged again', async () => {
  // The check itself stores the flag, as if an earlier purchase had ended during the wait.
  // beginPurchase reads the flag after the check, so it sees the payment and returns false without
  // buying; reading it before would charge twice.
  mockSimulate.mockImplementationOnce(async () => storage.set(paidRegistrationKey('0xA'), true));
  const view = await open();
  await view.press();
  expect(mockPurchases.purchase).not.toHaveBeenCalled();
  expect(view.isConfirming()).toBe(false);
});

test('a purchase that the backend did not record stays unfinished, and the button is re-enabled', async () => {
  const view = await open();
  await view.press();
  expect(view.isConfirming()).toBe(true);
  await view.report({ requestedPurchaseUnconfirmed: true });
  expect(view.isConfirming()).toBe(false);
  expect(mockShow).toHaveBeenCalledTimes(1);
  // Unlike a success or a failure, this outcome releases the button without resetting the store's
  // state.
  expect(mockPurchases.resetPurchaseState).not.toHaveBeenCalled();
});

test('a failed attempt is shown once, however often it is reported, and can be retried', async () => {
  mockPurchases.purchase.mockRejectedValueOnce(new Error('Refused by the store'));
  const view = await open();
  await view.press();
  // The rejected purchase has already shown its toast and set isFailureShown, so this report adds
  // no second one.
  await view.report({ requestedPurchaseFailed: true });
  expect(mockShow).toHaveBeenCalledTimes(1);

  // The flag has to return to false first, or the second failure would be no change and the effect
  // wouldn't run.
  await view.report({ requestedPurchaseFailed: false });
  // This press clears isFailureShown, so the next failure is shown again and the count goes from 1
  // to 2.
  await view.press();
  expect(view.isConfirming()).toBe(true);
  await view.report({ requestedPurchaseFailed: true });
  expect(view.isConfirming()).toBe(false);
  expect(mockShow).toHaveBeenCalledTimes(2);
  expect(registration.startZunRegistration).not.toHaveBeenCalled();
});

test('the view does not change during a registration, even if the account does', async () => {
  const account = {
    needsRegistrationPayment: false,
    hasValidPaidInvite: true,
    validPaidInviterZun: 7,
    registering: true,
  };
  const { result, rerender } = await renderHook(
    (current: typeof account) => useRegistrationView(current, true),
    { initialProps: account },
  );
  // The invite is gone, but the view and its inviter are held while registering is true. Once it
  // is false, the same account gives 'free'.
  await rerender({ ...account, hasValidPaidInvite: false });
  expect(result.current).toEqual({ view: 'invitation', inviterZun: 7 });
  await rerender({ ...account, hasValidPaidInvite: false, registering: false });
  expect(result.current).toEqual({ view: 'free', inviterZun: undefined });
});
