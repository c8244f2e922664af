/*
 * Measures a like, the opening of a thread and a long scroll, one after the other on the same feed
 * page. The scroll meter is added to the browser context before the app opens, because the scroll
 * measurement reads it from the page's window. Opening a thread ends with going back, which leaves
 * the feed on screen for the scroll.
 */
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, megabytes, ms, report } from './tools/report';
import { measureMemory, scrollUntil } from './tools/scroll';
import { createScrollMeter } from './tools/scrollMeter';
import { addPageScript, type Scenario, type SlowPage } from './tools/session';
import { timeFromTap, timeUntilShown } from './tools/timeUntilShown';

const quibsToScroll = 500;
const quibsPerPage = 15;

const measureLike = async (slow: SlowPage) => {
  // Matches both labels, so the locator still finds the button after a tap has changed Like to
  // Unlike.
  const button = slow.page.getByLabel(/^(Like|Unlike)$/).first();
  const toggle = async () => {
    await button.tap();
    await slow.page.waitForTimeout(1000);
  };
  const time = await medianOf(5, async () => {
    const shownAfter = await timeFromTap(slow, button, { label: 'Unlike' });
    await slow.page.waitForTimeout(1000);
    // Takes the like back outside the measured time, so the next run can wait for "Unlike" to
    // appear again.
    await toggle();
    return shownAfter;
  });
  report('A like shows after', ms(time));
  report('  and causes', describeRenders(await recordRenders(slow, toggle)));
};

const measureOpeningThread = async (slow: SlowPage) => {
  const { page } = slow;
  // The longest text on screen is the body of a quib.
  const body = await page.evaluateHandle(() =>
    [...document.querySelectorAll<HTMLElement>('[dir="auto"]')]
      .filter(element => {
        // Only elements wholly on screen count, at least 100 pixels from its top and bottom edges.
        const { top, bottom } = element.getBoundingClientRect();
        return top > 100 && bottom < innerHeight - 100;
      })
      .reduce((a, b) => (b.textContent.length > a.textContent.length ? b : a)),
  );
  const text = await body.evaluate(element => element.textContent);
  const time = await medianOf(5, async () => {
    // The feed already shows this text, but the timer passes over elements that were on screen
    // when it started and so waits for the thread's own copy. The same element is clicked in every
    // run, so the feed must keep it in the document while the thread is open.
    const shownAfter = await timeUntilShown(slow, { text }, () => body.dispatchEvent('click'));
    await page.waitForTimeout(2000);
    await page.goBack();
    await page.waitForTimeout(1000);
    return shownAfter;
  });
  report('A tapped quib opens after', ms(time));
};

const measureScrolling = async (slow: SlowPage) => {
  const { page } = slow;
  let quibs = 0;
  // Each finished request counts as a full page of 15 quibs, so the goal of 500 is met after 34
  // requests, at 510. Pages loaded before this listener was attached don't count.
  page.on('requestfinished', request => {
    if (request.url().endsWith('/v2/feed-items')) quibs += quibsPerPage;
  });
  const memory = [await measureMemory(slow)];
  const takeCosts = () => page.evaluate(() => window.scrollMeter.takeCosts());
  const measure = async (title: string, scroll: () => Promise<string>) => {
    await takeCosts();
    report(title, await scroll());
    const { blank, persisted } = await takeCosts();
    report('  blank space', `for ${ms(blank.time)} in all, ${Math.round(blank.points)} points at most`);
    report('  cache persisted', `${megabytes(persisted.characters)} in ${ms(persisted.time)}`);
    // One figure before any scrolling and one after each measurement, which gives the three that
    // the last report names in order.
    memory.push(await measureMemory(slow));
  };
  const isAtTop = () => page.evaluate(() => window.scrollMeter.isAtTop());
  await measure(`Scrolling ${quibsToScroll} quibs`, () =>
    scrollUntil(slow, 'down', () => quibs >= quibsToScroll),
  );
  await measure('Scrolling back to the top', () => scrollUntil(slow, 'up', isAtTop));
  report('Memory before, at the end, after', ...memory);
};

export const feed: Scenario = async ({ context, openApp }) => {
  await addPageScript(context, 'scrollMeter', createScrollMeter);
  const slow = await openApp();
  await measureLike(slow);
  await measureOpeningThread(slow);
  await measureScrolling(slow);
};
