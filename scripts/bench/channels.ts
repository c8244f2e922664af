import { describeRenders, recordRenders } from './tools/recordRenders';
import { report } from './tools/report';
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

  await measure('Scrolling the home feed by 3,000 points causes', () => scrollBy(3000));

  // Not followed, so it opens on its header.
  await page.goto(`${backend.url}/~/channel/cats`);
  await page.getByLabel('Like', { exact: true }).last().waitFor();
  // The first pass renders the rows that come into view.
  const pastHeaderAndBack = () => scrollBy(250).then(() => scrollBy(-250));
  await pastHeaderAndBack();
  await measure("Scrolling past a channel's header and back causes", pastHeaderAndBack);
  await measure('Scrolling a channel by 3,000 points causes', () => scrollBy(3000));
};
