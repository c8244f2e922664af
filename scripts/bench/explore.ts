/*
 * Types a word into the search of the Explore tab and counts the summary requests it sends, then
 * records the renders of one more letter while further requests go unanswered. The count comes
 * first, since it needs real answers to know when the search is done.
 */
import { describeRenders, recordRenders } from './tools/recordRenders';
import { report } from './tools/report';
import type { Scenario } from './tools/session';

export const explore: Scenario = async ({ openApp }) => {
  const slow = await openApp();
  const { page } = slow;
  let requests = 0;
  page.on('request', request => {
    if (request.url().includes('/v2/search-summary')) requests += 1;
  });
  await page.getByRole('tab', { name: 'Explore' }).click();
  await page.getByText('Suggested users').waitFor();
  await page.getByRole('textbox').click();
  await page.waitForTimeout(1000);

  // The four keys come 40 ms apart. The count is read once "/walks" shows.
  await page.keyboard.type('walk', { delay: 40 });
  await page.getByText('/walks').waitFor();
  report('Typing a word quickly sends', `${requests} request(s)`);

  // Held back, so that only the keystroke itself is recorded.
  await page.route('**/v2/search-summary*', () => {});
  await page.waitForTimeout(1000);
  const renders = await recordRenders(slow, () => page.keyboard.press('s'));
  const ofResults = renders.filter(({ name }) => /MatchList|SearchItem/.test(name));
  report('A keystroke causes', describeRenders(renders));
  report('Among the results', describeRenders(ofResults));
};
