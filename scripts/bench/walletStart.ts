/*
 * Reports how long after the first quib the app asks for the wallet, and whether the chain clients
 * were loaded by then.
 */
import { ms, report } from './tools/report';
import type { Scenario } from './tools/session';

/** The wallet must connect after the first quib shows, and without loading the chain clients. */
export const walletStart: Scenario = async ({ openApp }) => {
  const { page } = await openApp();
  const connecting = await page.waitForFunction(
    () =>
      performance.getEntriesByType('resource').find(({ name }) => name.endsWith('/v2/wallet/resource'))
        ?.startTime,
  );
  // Both times count from the start of the page's load, so they can be subtracted. A negative
  // result means the wallet came first.
  const { firstQuibAt, hasClients } = await page.evaluate(() => ({
    firstQuibAt: window.meter.getFirstQuibAt(),
    hasClients: performance.getEntriesByType('resource').some(({ name }) => name.includes('/clients-')),
  }));
  report(
    'The wallet is created after the first quib by',
    ms(Number(await connecting.jsonValue()) - firstQuibAt),
  );
  report('Chain clients loaded by then', hasClients ? 'yes' : 'no');
};
