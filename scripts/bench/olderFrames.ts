/*
 * Posts a quib with an interactive frame, then records the renders of one key typed into its text
 * field and times the step to the next frame. The field is filled before the recording, which
 * therefore covers a change to existing text.
 */
import { previewOfFrame } from '../../backend/miniApps/olderFrames/frames';
import { seedLibrary } from '../../backend/miniApps/olderFrames/servers';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { ms, report } from './tools/report';
import type { Scenario } from './tools/session';
import { timeUntilShown } from './tools/timeUntilShown';

/** Using a frame in the feed should render its card and nothing around it. */
export const olderFrames: Scenario = async ({ backend, openApp }) => {
  const embeds = { urls: [previewOfFrame(seedLibrary)] };
  await backend.say([{ by: 'pilar', text: 'Seeds to borrow.', embeds }]);
  const slow = await openApp();
  const { page } = slow;
  const field = page.getByRole('textbox', { name: 'What would you like to grow?' }).first();
  await field.fill('Bean');
  // Lets the renders caused by filling the field pass before the single key is recorded.
  await page.waitForTimeout(1500);

  report(
    'A key typed into a frame causes',
    describeRenders(await recordRenders(slow, () => field.press('s'))),
  );
  const reserve = () => page.getByRole('button', { name: 'Reserve' }).first().tap();
  // "Put it back" is the label that tells the next frame from the one with "Reserve".
  report('The next frame shows after', ms(await timeUntilShown(slow, { label: 'Put it back' }, reserve)));
};
