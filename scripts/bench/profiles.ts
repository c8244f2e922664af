import { measureOpeningThread } from './feed';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import { type Scenario, viewport } from './tools/session';
import { timeUntilShown } from './tools/timeUntilShown';

export const profiles: Scenario = async ({ openApp }) => {
  const slow = await openApp();
  const { page, devTools } = slow;

  // Held back, so that the header can only come from the cache.
  await page.route('**/v2/user-by-zun*', () => {});
  const author = page.getByRole('link').first();
  const open = () => timeUntilShown(slow, { label: 'Profile picture' }, () => author.dispatchEvent('click'));
  const openAndLeave = async () => {
    const shownAfter = await open();
    await page.waitForTimeout(2000);
    await page.goBack();
    await page.waitForTimeout(1000);
    return shownAfter;
  };
  // Until the other screens' code has been downloaded, any screen would wait for that.
  await page.waitForTimeout(8000);
  report("A tapped author's header shows the first time after", ms(await openAndLeave()));
  report('  and from then on after', ms(await medianOf(5, openAndLeave)));
  await measureOpeningThread(slow);

  await open();
  await page.waitForTimeout(4000);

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
