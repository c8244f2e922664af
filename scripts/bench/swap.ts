/*
 * Opens the swap form from a token's page and measures its keypad. Ten quick keys show how many
 * different amounts are sent off for a price, then single keys are timed and recorded. In between,
 * the amount is cut back to "0.01", the text from which the timed part counts on.
 */
import { acorn } from '../../backend/wallet/assets';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import type { Scenario } from './tools/session';
import { timeFromTap } from './tools/timeUntilShown';

const quickKeys = [...'0.01234567'];
/** In milliseconds; below the form's debounce. */
const keyInterval = 60;

/** Types an amount into the swap form. */
export const swap: Scenario = async ({ openApp }) => {
  const slow = await openApp();
  const { page } = slow;
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
  await page.goto(new URL(`/~/ca/${acorn.address}`, page.url()).href);
  await page.getByRole('link', { name: 'Token Tree House Acorn' }).tap();
  await page.waitForTimeout(2000);
  await button('Swap').tap();
  await button('You Receive: ACORN').waitFor();
  await page.waitForTimeout(2000);

  // A set, so asking twice for the same amount counts once.
  const pricedAmounts = new Set<string | null>();
  page.on('request', request => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname === '/v2/swaps/get-price') pricedAmounts.add(searchParams.get('sellAmount'));
  });
  // Pressed from inside the page: Playwright's own taps are slower than a finger.
  await page.evaluate(
    ({ labels, interval }) => {
      // All timers are set at once, from 0 to 540 ms, so a slow key doesn't push back the schedule
      // of the later ones. The evaluation returns before the keys are pressed, which is why the
      // count is read only after "Review" has appeared.
      for (const [index, label] of labels.entries())
        setTimeout(
          () => document.querySelector<HTMLElement>(`[aria-label="${label}"]`)?.click(),
          index * interval,
        );
    },
    { labels: quickKeys.map(key => (key === '.' ? 'Decimal point' : key)), interval: keyInterval },
  );
  await button('Review').waitFor();
  report('Ten quick keys ask for', `${pricedAmounts.size} price(s)`);

  let text = '0.01';
  // Goes from ten characters down to the four of "0.01", which takes six taps.
  for (let length = quickKeys.length; length > text.length; length -= 1) await button('Delete').tap();
  await page.waitForTimeout(1000);
  const typeDigit = () => button('5').tap();
  const time = await medianOf(5, async () => {
    // The runs wait for "0.015", "0.0155" and so on. Each text is new to the page, so the element
    // that shows the amount isn't passed over as one that matched before the tap.
    text += '5';
    const shownAfter = await timeFromTap(slow, button('5'), { text });
    await page.waitForTimeout(1000);
    return shownAfter;
  });
  report('A key shows after', ms(time));
  report('  and causes', describeRenders(await recordRenders(slow, typeDigit)));
};
