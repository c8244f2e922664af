/*
 * Follows a payment from startPayment to its outcome, with sheets that open and close on the way.
 * The map of running payments belongs to the module, so each test has to settle what it starts.
 */
import { runningPayment, startPayment } from './runningPayments';

const parties = { payerZun: 1, payeeZun: 2 };

const start = (isInWalletApp = false) => {
  const { promise, resolve } = Promise.withResolvers<string | undefined>();
  const steps = { send: jest.fn(() => promise), onUnseenFailure: jest.fn() };
  const payment = startPayment(parties, { text: '5', isInWalletApp, ...steps });
  const settle = (error?: string) => {
    resolve(error);
    // Waits one turn of the event loop, so that the callbacks chained to the outcome have run
    // before anything is checked.
    return new Promise(setImmediate);
  };
  return { ...steps, payment, settle };
};

test('a payment is not sent again while it runs, and its failure goes to the sheet that is open', async () => {
  const first = start();
  const [closed, reopened] = [jest.fn(), jest.fn()];
  // Calling the returned function at once is a sheet that closes while the payment still runs.
  first.payment.watch(closed)();
  const second = start();
  second.payment.watch(reopened);
  expect(second.send).not.toHaveBeenCalled();
  expect(runningPayment({ payerZun: 3, payeeZun: 2 })).toBeUndefined();

  await first.settle('Failed');
  expect([closed, reopened, first.onUnseenFailure].map(({ mock }) => mock.calls)).toEqual([
    [],
    [['Failed']],
    [],
  ]);
  expect(runningPayment(parties)).toBeUndefined();
});

test("a wallet app that doesn't answer blocks no later payment, nor does its late answer free one", async () => {
  const abandoned = start(true);
  abandoned.payment.watch(jest.fn())();
  const next = start();
  // The map now holds the later payment under the same key, so the late answer must not delete it.
  await abandoned.settle('Failed');
  expect(abandoned.onUnseenFailure).toHaveBeenCalledWith('Failed');
  expect(runningPayment(parties)).toBe(next.payment);
  await next.settle();
});
