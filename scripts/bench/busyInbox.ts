import { keyOf } from '../../backend/signIn/seededKeys';
import { signedIn } from '../../backend/testing/backendClient';
import { medianOf, ms, report } from './tools/report';
import type { Bench, Scenario } from './tools/session';

const conversationCount = 2000;
/** The inbox refreshes after five seconds, and what has changed is stored two seconds later. */
const settlingTime = 8000;

/** Until the first quib, which waits for all that was stored. */
const timeStart = async ({ openApp }: Bench) => {
  const { page } = await openApp();
  const time = await page.evaluate(() => window.meter.getFirstQuibAt());
  // Let the query cache be persisted for the next start.
  await page.waitForTimeout(4000);
  await page.close();
  return time;
};

/** Loads every page of the inbox, as somebody does who scrolls to its end. */
const scrollThroughInbox = async ({ openApp }: Bench, lastName: string) => {
  const { page, devTools } = await openApp();
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.getByRole('tab', { name: /^Direct ?Quibs/i }).tap();
  const last = page.getByTestId('conversation-row').getByText(lastName, { exact: true });
  while (!(await last.count())) {
    await page
      .getByTestId('conversation-row')
      .last()
      .evaluate(row => {
        for (let box = row.parentElement; box; box = box.parentElement) box.scrollTop = box.scrollHeight;
      });
    await page.waitForTimeout(50);
  }
  await page.waitForTimeout(settlingTime);
  await page.close();
};

/** A start must not pay for how much of the inbox was ever read. */
export const busyInbox: Scenario = async bench => {
  const { url } = bench.backend;
  const [juniper, pilar] = await Promise.all([signedIn(url), signedIn(url, keyOf('pilar'))]);
  const zunOf = async (username: string) =>
    (await pilar.call('getUserByUsername', { username })).result.user.zun;
  await juniper.call('createFollow', { targetZun: await zunOf('pilar') });
  const participantZuns = [await zunOf('juniper')];
  for (let table = 1; table <= conversationCount; table += 1)
    await pilar.call('putDirectQuibGroupV3', { name: `Table ${table}`, participantZuns });

  const before = await medianOf(3, () => timeStart(bench));
  report('First quib, cached', ms(before));
  await scrollThroughInbox(bench, 'wend');
  const after = await medianOf(3, () => timeStart(bench));
  report(
    `  with ${conversationCount} conversations loaded`,
    ms(after),
    `${(after / before).toFixed(2)} times`,
  );
};
