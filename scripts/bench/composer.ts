/*
 * Fills a thread of ten quibs, lets the page rest for two seconds, then measures typing at its
 * end. It reports the median delay of nine keystrokes and the renders caused by one more. Key
 * presses go to whatever has the focus, so nothing may move it away from the last text box after
 * the loop.
 */
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import type { Scenario } from './tools/session';
import { timeUntilShown } from './tools/timeUntilShown';

const threadLength = 10;

/** Types into the last quib of a full thread. */
export const composer: Scenario = async ({ openApp }) => {
  const slow = await openApp();
  const { page } = slow;
  await page.getByRole('button', { name: 'New quib' }).tap();
  for (let count = 1; count <= threadLength; count += 1) {
    await page
      .getByRole('textbox')
      .nth(count - 1)
      .fill(`Quib number ${count} of a long thread`);
    if (count < threadLength) await page.getByRole('button', { name: 'Add a quib' }).tap();
  }
  await page.waitForTimeout(2000);

  let text = await page.getByRole('textbox').last().inputValue();
  const typeLetter = () => page.keyboard.press('s');
  const time = await medianOf(9, () => {
    // Extended before the timer starts, so each run waits for a text one letter longer than what
    // is on screen.
    text += 's';
    return timeUntilShown(slow, { text }, typeLetter);
  });
  report('A keystroke shows after', ms(time));
  report('  and causes', describeRenders(await recordRenders(slow, typeLetter)));
};
