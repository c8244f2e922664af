/*
 * Builds 300 notification groups, measures opening their tab and scrolling through them, then
 * records what one new group at the head renders. All groups are marked as checked before the app
 * opens, and the wait after that lets their change to read happen before anything is measured. The
 * count shared with addGroup names both the seeded notes and the late one.
 */
import { keyOf } from '../../backend/signIn/seededKeys';
import { signedIn } from '../../backend/testing/backendClient';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { ms, report } from './tools/report';
import { scrollUntil } from './tools/scroll';
import type { Scenario } from './tools/session';
import { timeUntilShown } from './tools/timeUntilShown';

const groupCount = 300;
/** How long the backend keeps a checked group unread. The change would re-render every row. */
const readDelay = 30_000;

export const notifications: Scenario = async ({ backend, openApp }) => {
  const [juniper, pilar] = await Promise.all([signedIn(backend.url), signedIn(backend.url, keyOf('pilar'))]);
  let count = 0;
  const addGroup = async () => {
    count += 1;
    // Each like goes to a new quib of its own, so that likes don't gather in one group.
    const { quib } = (await juniper.call('createQuib', { text: `Note ${count}.` })).result;
    await pilar.call('createQuibLike', { quibHash: quib.hash });
  };
  // One at a time, which makes "Note 1." the oldest and "Note 300." the newest. The scrolling
  // below uses them as the two ends of the list.
  while (count < groupCount) await addGroup();
  await juniper.call('setLastCheckedTimestamp');

  const slow = await openApp();
  const { page } = slow;
  await page.waitForTimeout(readDelay);
  const pressTab = () => page.getByRole('tab', { name: /^Notifications/ }).tap();
  report('The tab opens after', ms(await timeUntilShown(slow, { text: 'liked your quib' }, pressTab)));

  const isShown = (text: string) => () =>
    page.getByTestId('notification-quib-reaction').getByText(text, { exact: true }).isVisible();
  report(`Scrolling ${groupCount} groups`, await scrollUntil(slow, 'down', isShown('Note 1.')));
  await scrollUntil(slow, 'up', isShown(`Note ${groupCount}.`));
  await pressTab();
  await page.waitForTimeout(10_000);

  // Raises the count to 301, so the recorded action waits for "Note 301.". The group is created
  // before the recording starts.
  await addGroup();
  const renders = await recordRenders(slow, async () => {
    await pressTab();
    await page.getByTestId('notification-quib-reaction').getByText(`Note ${count}.`).waitFor();
    await page.waitForTimeout(2000);
  });
  report('A new group at the head causes', describeRenders(renders));
  report('  of which rows', describeRenders(renders.filter(({ name }) => name === 'NotificationRow')));
};
