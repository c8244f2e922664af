import { describeRenders, recordRenders } from './tools/recordRenders';
import { ms, report } from './tools/report';
import { type Scenario, viewport } from './tools/session';
import { timeUntilShown } from './tools/timeUntilShown';

export const profiles: Scenario = async ({ openApp }) => {
  const slow = await openApp();
  const { page, devTools } = slow;

  // Held back, so that the header can only come from the cache.
  await page.route('**/v2/user-by-zun*', () => {});
  const author = page.getByRole('link').first();
  const open = () => timeUntilShown(slow, { label: 'Profile picture' }, () => author.dispatchEvent('click'));
  for (const time of ['first', 'second']) {
    report(`A tapped author's header shows the ${time} time after`, ms(await open()));
    await page.waitForTimeout(3000);
    if (time === 'first') await page.goBack();
    await page.waitForTimeout(1000);
  }

  const scrollBy = (distance: number) =>
    devTools.send('Input.synthesizeScrollGesture', {
      x: viewport.width / 2,
      y: viewport.height - 200,
      yDistance: -distance,
      speed: 200,
      gestureSourceType: 'mouse',
    });
  // The first pass renders the rows that come into view.
  const collapseAndExpand = () => scrollBy(200).then(() => scrollBy(-200));
  await collapseAndExpand();
  report(
    'Collapsing and expanding the header causes',
    describeRenders(await recordRenders(slow, collapseAndExpand)),
  );
};
