/*
 * Measures the scripts loaded before the first quib and how soon that quib shows in four states of
 * the caches and the backend. Each state is set up by a function that openApp receives and that
 * runs anew for every start. The order matters: the cached measurements live on what earlier
 * starts have stored, so they follow the one that empties the query cache.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { medianOf, megabytes, ms, report, sum } from './tools/report';
import { type Bench, type Scenario, type SlowPage, webRoot } from './tools/session';

/**
 * In these patterns "*" stands for any run of characters and "?" for exactly one, so
 * "/v2/feed-items" is caught by the first.
 */
const apiCalls = ['*/v?/*', '*/healthcheck', '*/current-time'].map(urlPattern => ({ urlPattern }));

/** Pauses API requests for good. Playwright's `page.route` would also turn the browser's cache off. */
const hangBackend = ({ devTools }: SlowPage) => devTools.send('Fetch.enable', { patterns: apiCalls });

/**
 * Empties the HTTP cache only; the query cache in IndexedDB stays.
 */
const clearBrowserCache = ({ devTools }: SlowPage) => devTools.send('Network.clearBrowserCache');

const clearQueryCache = async ({ context, backend }: Bench) => {
  const page = await context.newPage();
  // Any file of the same origin will do. The app itself would keep the database open.
  await page.goto(`${backend.url}/favicon.ico`);
  await page.evaluate(
    () =>
      new Promise(done => {
        // Deleting a database that doesn't exist succeeds too, so this also works before the app
        // has stored anything.
        indexedDB.deleteDatabase('brimlark').onsuccess = done;
      }),
  );
  await page.close();
};

const timeFirstQuib = async ({ openApp }: Bench, prepare?: (slow: SlowPage) => Promise<unknown>) => {
  const time = await medianOf(3, async () => {
    const { page } = await openApp(prepare);
    // Counted in milliseconds from the start of the page's navigation, and 0 as long as no quib
    // has been seen.
    const firstQuibAt = await page.evaluate(() => window.meter.getFirstQuibAt());
    // Let the query cache be persisted for the next start.
    await page.waitForTimeout(4000);
    await page.close();
    return firstQuibAt;
  });
  return ms(time);
};

const reportScripts = async ({ openApp }: Bench) => {
  const { page } = await openApp();
  const paths = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ startTime }) => startTime < window.meter.getFirstQuibAt())
      .map(({ name }) => new URL(name).pathname),
  );
  await page.close();
  // The sizes come from the files under webRoot, found by the path of their URL, and not from what
  // the browser transferred. A script answered from the cache therefore counts in full.
  const scripts = paths.filter(path => path.endsWith('.js')).map(path => readFileSync(join(webRoot, path)));
  report(
    'Scripts before the first quib',
    `${megabytes(sum(scripts.map(script => script.length)))} in ${scripts.length} files`,
    `${megabytes(sum(scripts.map(script => gzipSync(script).length)))} gzipped`,
  );
};

export const start: Scenario = async bench => {
  await reportScripts(bench);
  report('First quib, no data cached', await timeFirstQuib(bench, () => clearQueryCache(bench)));
  report('First quib, cached', await timeFirstQuib(bench));
  report('First quib, cached, backend hangs', await timeFirstQuib(bench, hangBackend));
  report('First quib, scripts not cached', await timeFirstQuib(bench, clearBrowserCache));
};
