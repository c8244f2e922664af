import { describeRenders, recordRenders } from './tools/recordRenders';
import { ms, report } from './tools/report';
import { type Scenario, viewport } from './tools/session';

export const channels: Scenario = async ({ backend, openApp }) => {
  const slow = await openApp();
  const { page, devTools } = slow;
  const scrollBy = (distance: number) =>
    devTools.send('Input.synthesizeScrollGesture', {
      x: viewport.width / 2,
      y: viewport.height - 200,
      yDistance: -distance,
      speed: 600,
      gestureSourceType: 'mouse',
    });
  const measure = async (title: string, scroll: () => Promise<unknown>) =>
    report(title, describeRenders(await recordRenders(slow, scroll)));

  await devTools.send('Performance.enable');
  const busyTime = async () =>
    1000 *
    (await devTools.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')!
      .value;
  const timeScrolling = async (title: string) => {
    await page.waitForTimeout(5000);
    const before = await busyTime();
    await scrollBy(2000);
    report(title, ms((await busyTime()) - before));
  };

  // The same quibs in both places, so that only the page around them differs.
  await page.getByText('kitchen', { exact: true }).first().tap();
  await timeScrolling('Scrolling 2,000 points of a channel as a home tab takes');
  await page.goto(`${backend.url}/~/channel/kitchen`);
  await page.getByLabel('Like', { exact: true }).last().waitFor();
  await timeScrolling('  and on its own page');

  // Not followed, so it opens on its header.
  await page.goto(`${backend.url}/~/channel/cats`);
  await page.getByLabel('Like', { exact: true }).last().waitFor();
  // The first pass renders the rows that come into view.
  const pastHeaderAndBack = () => scrollBy(250).then(() => scrollBy(-250));
  await pastHeaderAndBack();
  await measure("Scrolling past a channel's header and back causes", pastHeaderAndBack);
};
